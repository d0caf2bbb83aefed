/*
 * Wraps one SQLite transaction on the file cloud.sqlite. The constructor opens the file, takes the
 * write lock and creates the missing tables; Run then works inside that transaction until Commit.
 * Closing without a commit makes SQLite roll everything back. Errors pass through Fail, which
 * turns SQLite's message into an exception.
 */
#include "services/CloudStore.h"

#include <sqlite3.h>

#include <memory>
#include <stdexcept>

#include "engine/platform/PrivateFiles.h"

namespace services {

namespace {

// How long a store waits for another one's transaction to end before it throws.
constexpr int kPatienceMilliseconds = 10'000;

// IF NOT EXISTS leaves existing tables as they are, so a column added here doesn't reach a file
// that already has the table. The email index skips blank addresses: many accounts may have none,
// but no two share one. A provider's subject belongs to one account, and an account has each
// provider at most once.
constexpr const char* kTables = R"(
CREATE TABLE IF NOT EXISTS accounts(
  id TEXT PRIMARY KEY, name TEXT NOT NULL DEFAULT '', email TEXT NOT NULL DEFAULT '',
  password TEXT NOT NULL DEFAULT '');
CREATE UNIQUE INDEX IF NOT EXISTS accounts_email ON accounts(email) WHERE email <> '';
CREATE TABLE IF NOT EXISTS providers(
  account TEXT NOT NULL REFERENCES accounts(id) ON DELETE CASCADE, provider TEXT NOT NULL,
  subject TEXT NOT NULL, name TEXT NOT NULL, email TEXT NOT NULL,
  PRIMARY KEY(provider, subject), UNIQUE(account, provider));
CREATE TABLE IF NOT EXISTS users(
  uid TEXT PRIMARY KEY, name TEXT NOT NULL, email TEXT NOT NULL, deviceId TEXT NOT NULL,
  raw TEXT NOT NULL DEFAULT '', avatar TEXT NOT NULL DEFAULT '', export TEXT NOT NULL DEFAULT '');
CREATE TABLE IF NOT EXISTS saved_games(
  player TEXT NOT NULL, name TEXT NOT NULL, description TEXT NOT NULL, modified TEXT NOT NULL,
  data TEXT NOT NULL, PRIMARY KEY(player, name));
CREATE TABLE IF NOT EXISTS nodes(path TEXT PRIMARY KEY, value TEXT NOT NULL);
)";

}  // namespace

CloudStore::CloudStore(const std::string& folder) {
  engine::MakeFolder(folder);
  std::string path = folder + "/cloud.sqlite";
  engine::MakePrivate(path);
  int code =
      sqlite3_open_v2(path.c_str(), &_db, SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE, nullptr);
  try {
    if (code != SQLITE_OK) Fail();
    // Has to come before BEGIN IMMEDIATE, which is where waiting for another holder of the lock
    // happens.
    sqlite3_busy_timeout(_db, kPatienceMilliseconds);
    // SQLite ignores foreign_keys inside a transaction, so it is set before BEGIN; without it,
    // deleting an account would leave its providers behind. IMMEDIATE takes the write lock at once
    // rather than at the first write, so what is read can't be changed by others before it is
    // written back.
    Execute("PRAGMA synchronous = FULL; PRAGMA foreign_keys = ON; BEGIN IMMEDIATE");
    Execute(kTables);
  } catch (...) {
    // The destructor doesn't run when a constructor throws. SQLite hands out a handle even for
    // most failed openings, and that must be closed too.
    sqlite3_close_v2(_db);
    throw;
  }
}

CloudStore::~CloudStore() {
  sqlite3_close_v2(_db);
}

std::vector<CloudStore::Row> CloudStore::Run(const char* sql,
                                             const std::vector<std::string>& values) {
  sqlite3_stmt* prepared = nullptr;
  // Prepares the first statement of the text only, so each Run takes a single one.
  if (sqlite3_prepare_v2(_db, sql, -1, &prepared, nullptr) != SQLITE_OK) Fail();
  std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> statement(prepared, &sqlite3_finalize);
  for (size_t i = 0; i < values.size(); ++i) {
    // SQLite counts parameters from 1. SQLITE_STATIC makes no copy, which works because `values`
    // outlives the statement.
    sqlite3_bind_text64(prepared, static_cast<int>(i) + 1, values[i].data(), values[i].size(),
                        SQLITE_STATIC, SQLITE_UTF8);
  }
  std::vector<Row> rows;
  int code;
  while ((code = sqlite3_step(prepared)) == SQLITE_ROW) {
    Row& row = rows.emplace_back();
    for (int i = 0; i < sqlite3_column_count(prepared); ++i) {
      const void* data = sqlite3_column_blob(prepared, i);
      // The length is given, so text with zero bytes inside survives. NULL and empty text both
      // become "".
      row.emplace_back(static_cast<const char*>(data),
                       static_cast<size_t>(sqlite3_column_bytes(prepared, i)));
    }
  }
  if (code != SQLITE_DONE) Fail();
  return rows;
}

void CloudStore::Execute(const char* sql) {
  if (sqlite3_exec(_db, sql, nullptr, nullptr, nullptr) != SQLITE_OK) Fail();
}

void CloudStore::Fail() const {
  throw std::runtime_error(std::string("the cloud folder: ") + sqlite3_errmsg(_db));
}

}  // namespace services
