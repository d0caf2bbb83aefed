#pragma once

#include <string>
#include <vector>

struct sqlite3;

namespace services {

// One transaction on what the online services' stand-ins keep of the players, in the cloud folder.
// Others wait for its end, also other games. It is undone unless it was committed. Whatever fails
// throws std::runtime_error.
class CloudStore {
 public:
  using Row = std::vector<std::string>;

  explicit CloudStore(const std::string& folder);
  ~CloudStore();
  CloudStore(const CloudStore&) = delete;

  // The values take the places of the question marks.
  std::vector<Row> Run(const char* sql, const std::vector<std::string>& values = {});
  void Commit() { Execute("COMMIT"); }

 private:
  void Execute(const char* sql);
  [[noreturn]] void Fail() const;

  sqlite3* _db = nullptr;
};

}  // namespace services
