/*
 * Opens an SQLite database and runs single statements on it, with text going in and text coming
 * out. `Run` serves for queries and changes alike, and failures are thrown as std::runtime_error
 * with SQLite's own message.
 */
#include "server/Database.h"

#include <memory>
#include <stdexcept>

namespace server {

Database::Database(const std::string& path) {
  if (sqlite3_open(path.c_str(), &_db) != SQLITE_OK) {
    // SQLite hands out a handle even when opening fails. The message belongs to it, so it is
    // copied before the handle is closed.
    std::string error = sqlite3_errmsg(_db);
    sqlite3_close_v2(_db);
    throw std::runtime_error(path + ": " + error);
  }
}

std::vector<Database::Row> Database::Run(const std::string& sql, const Row& values) {
  sqlite3_stmt* prepared = nullptr;
  // If this fails, `prepared` stays null, stepping it does not give SQLITE_DONE, and the error is
  // thrown below.
  sqlite3_prepare_v2(_db, sql.c_str(), -1, &prepared, nullptr);
  std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> statement(prepared, &sqlite3_finalize);
  for (size_t i = 0; i < values.size(); i++) {
    // Parameters count from 1. SQLITE_STATIC spares a copy: `values` outlives the statement, which
    // is finalized when `Run` returns.
    sqlite3_bind_text64(prepared, static_cast<int>(i) + 1, values[i].data(), values[i].size(),
                        SQLITE_STATIC, SQLITE_UTF8);
  }
  std::vector<Row> rows;
  int code;
  while ((code = sqlite3_step(prepared)) == SQLITE_ROW) {
    Row& row = rows.emplace_back();
    for (int i = 0; i < sqlite3_column_count(prepared); i++) {
      // The text is fetched before its size, since the fetch may convert the value. NULL becomes
      // "" with a size of 0.
      const char* text = reinterpret_cast<const char*>(sqlite3_column_text(prepared, i));
      row.emplace_back(text ? text : "", static_cast<size_t>(sqlite3_column_bytes(prepared, i)));
    }
  }
  if (code != SQLITE_DONE) throw std::runtime_error(sqlite3_errmsg(_db));
  return rows;
}

}  // namespace server
