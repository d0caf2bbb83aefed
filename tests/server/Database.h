#pragma once

#include <sqlite3.h>

#include <string>
#include <vector>

namespace server {

// An SQLite file in which everything is text.
class Database {
 public:
  using Row = std::vector<std::string>;

  // Throws std::runtime_error, as `Run` does.
  explicit Database(const std::string& path);
  ~Database() { sqlite3_close_v2(_db); }
  Database(const Database&) = delete;

  std::vector<Row> Run(const std::string& sql, const Row& values = {});
  std::string LastId() const { return std::to_string(sqlite3_last_insert_rowid(_db)); }

 private:
  sqlite3* _db = nullptr;
};

}  // namespace server
