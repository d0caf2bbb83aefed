#include "engine/platform/Preferences.h"

#include <sqlite3.h>

#include <algorithm>
#include <chrono>
#include <condition_variable>
#include <cstring>
#include <filesystem>
#include <limits>
#include <map>
#include <mutex>
#include <optional>
#include <set>
#include <thread>
#include <variant>

#include "engine/platform/Log.h"

namespace engine {

namespace {

using Value = std::variant<int64_t, double, std::string>;
using Values = std::map<std::string, Value, std::less<>>;
using Keys = std::set<std::string, std::less<>>;

constexpr auto kCommitDelay = std::chrono::milliseconds(400);
constexpr auto kRetryDelay = std::chrono::seconds(2);
constexpr int kLockPatienceMilliseconds = 3000;

struct CloseStatement {
  void operator()(sqlite3_stmt* s) const { sqlite3_finalize(s); }
};
using Statement = std::unique_ptr<sqlite3_stmt, CloseStatement>;

// The file itself. Every call gives SQLite's result code.
class Table {
 public:
  ~Table() { Close(); }

  int Open(const std::string& path) {
    int code = sqlite3_open_v2(path.c_str(), &_db,
                               SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE | SQLITE_OPEN_FULLMUTEX,
                               nullptr);
    if (code != SQLITE_OK) return code;
    sqlite3_busy_timeout(_db, kLockPatienceMilliseconds);
    return Run(
        "PRAGMA synchronous = FULL;"
        "CREATE TABLE IF NOT EXISTS preferences(key TEXT PRIMARY KEY NOT NULL, value);");
  }

  void Close() {
    sqlite3_close_v2(_db);
    _db = nullptr;
  }

  int Load(Values& values) {
    Statement check = Prepare("PRAGMA quick_check(1)");
    if (!check || sqlite3_step(check.get()) != SQLITE_ROW) return sqlite3_errcode(_db);
    if (Column(check.get(), 0) != "ok") return SQLITE_CORRUPT;
    return Read(values, "SELECT key, value FROM preferences");
  }

  // Reads what can be read of a damaged file: up to the damage, and back to it from the end.
  void Salvage(Values& values) {
    Read(values, "SELECT key, value FROM preferences NOT INDEXED ORDER BY rowid");
    Read(values, "SELECT key, value FROM preferences NOT INDEXED ORDER BY rowid DESC");
  }

  // Stores the keys' values in one transaction; a key without a value is removed.
  int Save(const std::map<std::string, std::optional<Value>>& changes) {
    int code = Run("BEGIN IMMEDIATE");
    if (code != SQLITE_OK) return code;
    code = SaveEach(changes);
    if (code == SQLITE_OK) code = Run("COMMIT");
    if (code != SQLITE_OK) Run("ROLLBACK");
    return code;
  }

 private:
  int Read(Values& values, const char* query) {
    Statement read = Prepare(query);
    if (!read) return sqlite3_errcode(_db);
    int code;
    while ((code = sqlite3_step(read.get())) == SQLITE_ROW) {
      std::string key = Column(read.get(), 0);
      switch (sqlite3_column_type(read.get(), 1)) {
        case SQLITE_INTEGER:
          values[key] = int64_t{sqlite3_column_int64(read.get(), 1)};
          break;
        case SQLITE_FLOAT:
          values[key] = sqlite3_column_double(read.get(), 1);
          break;
        case SQLITE_NULL:
          // The table's form of not-a-number.
          values[key] = std::numeric_limits<double>::quiet_NaN();
          break;
        default:
          values[key] = Column(read.get(), 1);
      }
    }
    return code == SQLITE_DONE ? SQLITE_OK : code;
  }

  int SaveEach(const std::map<std::string, std::optional<Value>>& changes) {
    Statement put = Prepare("INSERT OR REPLACE INTO preferences(key, value) VALUES(?, ?)");
    Statement remove = Prepare("DELETE FROM preferences WHERE key = ?");
    if (!put || !remove) return sqlite3_errcode(_db);
    for (const auto& [key, value] : changes) {
      sqlite3_stmt* s = value ? put.get() : remove.get();
      sqlite3_reset(s);
      Bind(s, 1, key);
      if (value) std::visit([&](const auto& v) { Bind(s, 2, v); }, *value);
      int code = sqlite3_step(s);
      if (code != SQLITE_DONE) return code;
    }
    return SQLITE_OK;
  }

  static void Bind(sqlite3_stmt* s, int at, int64_t v) { sqlite3_bind_int64(s, at, v); }
  static void Bind(sqlite3_stmt* s, int at, double v) { sqlite3_bind_double(s, at, v); }
  static void Bind(sqlite3_stmt* s, int at, const std::string& v) {
    sqlite3_bind_text64(s, at, v.data(), v.size(), SQLITE_STATIC, SQLITE_UTF8);
  }

  static std::string Column(sqlite3_stmt* s, int at) {
    const void* data = sqlite3_column_blob(s, at);
    return {static_cast<const char*>(data), static_cast<size_t>(sqlite3_column_bytes(s, at))};
  }

  Statement Prepare(const char* sql) {
    sqlite3_stmt* s = nullptr;
    sqlite3_prepare_v2(_db, sql, -1, &s, nullptr);
    return Statement(s);
  }

  int Run(const char* sql) { return sqlite3_exec(_db, sql, nullptr, nullptr, nullptr); }

  sqlite3* _db = nullptr;
};

// Moves the file and its journal out of the way, under the first free name.
bool SetAside(const std::string& path) {
  namespace fs = std::filesystem;
  std::string target;
  for (int i = 1; target.empty() || fs::exists(target); i++)
    target = path + ".damaged-" + IntegerText(int64_t{i});
  std::error_code error;
  fs::rename(path, target, error);
  if (error) return false;
  std::error_code none;
  for (const char* suffix : {"-journal", "-wal", "-shm"})
    fs::rename(path + suffix, target + suffix, none);
  return true;
}

bool IsDamage(int code) {
  // A plain error means that the table has another shape.
  return (code & 0xff) == SQLITE_CORRUPT || (code & 0xff) == SQLITE_NOTADB || code == SQLITE_ERROR;
}

}  // namespace

struct Preferences::Impl {
  Table table;
  bool writable = false;

  mutable std::mutex mutex;  // guards the four below
  Values values;
  Keys changed;
  bool ending = false;
  std::condition_variable wake;

  std::mutex commitMutex;  // held for a whole commit, and taken before `mutex`
  bool failing = false;

  std::thread committer;

  void Open(const std::string& path) {
    int code = table.Open(path);
    if (code == SQLITE_OK) code = table.Load(values);
    if (IsDamage(code)) {
      values.clear();
      table.Salvage(values);
      table.Close();
      for (const auto& [key, value] : values) changed.insert(key);
      Log::Error("The preferences are damaged ({}): {} could be read. The file is set aside.",
                 sqlite3_errstr(code), values.size());
      code = SetAside(path) ? table.Open(path) : SQLITE_CANTOPEN;
    }
    writable = code == SQLITE_OK;
    if (!writable) {
      // Writing now could replace progress that is there but can't be read.
      values.clear();
      changed.clear();
      Log::Error("The preferences can't be opened and won't be stored: {}", sqlite3_errstr(code));
    }
  }

  template <class T>
  std::optional<T> Find(std::string_view key) const {
    std::lock_guard lock(mutex);
    auto it = values.find(key);
    if (it == values.end()) return std::nullopt;
    const T* value = std::get_if<T>(&it->second);
    return value ? std::optional<T>(*value) : std::nullopt;
  }

  void Set(std::string_view key, Value value) {
    std::lock_guard lock(mutex);
    auto it = values.find(key);
    if (it == values.end()) {
      values.emplace(key, std::move(value));
    } else if (it->second == value) {
      return;
    } else {
      it->second = std::move(value);
    }
    MarkChanged(key);
  }

  // With `mutex` held.
  void MarkChanged(std::string_view key) {
    bool first = changed.empty();
    changed.emplace(key);
    if (first) wake.notify_one();
  }

  bool Commit() {
    std::lock_guard commitLock(commitMutex);
    std::map<std::string, std::optional<Value>> changes;
    {
      std::lock_guard lock(mutex);
      for (const std::string& key : changed) {
        auto it = values.find(key);
        changes[key] = it == values.end() ? std::nullopt : std::optional<Value>(it->second);
      }
      changed.clear();
    }
    if (!writable) return false;
    if (changes.empty()) return true;

    int code = table.Save(changes);
    if (code != SQLITE_OK) {
      if (!failing) Log::Error("The preferences can't be written: {}", sqlite3_errstr(code));
      std::lock_guard lock(mutex);
      for (auto& [key, value] : changes) changed.insert(key);
    }
    failing = code != SQLITE_OK;
    return !failing;
  }

  void CommitInBackground() {
    auto delay = std::chrono::milliseconds(kCommitDelay);
    std::unique_lock lock(mutex);
    while (!ending) {
      wake.wait(lock, [&] { return ending || !changed.empty(); });
      if (wake.wait_for(lock, delay, [&] { return ending; })) break;
      lock.unlock();
      delay = Commit() ? kCommitDelay : std::chrono::milliseconds(kRetryDelay);
      lock.lock();
    }
  }
};

Preferences::Preferences(const std::string& folder) : _impl(std::make_unique<Impl>()) {
  std::error_code ignored;
  std::filesystem::create_directories(folder, ignored);
  _impl->Open((std::filesystem::path(folder) / "preferences.sqlite").string());
  _impl->committer = std::thread([impl = _impl.get()] { impl->CommitInBackground(); });
}

Preferences::~Preferences() {
  {
    std::lock_guard lock(_impl->mutex);
    _impl->ending = true;
  }
  _impl->wake.notify_one();
  _impl->committer.join();
  _impl->Commit();
}

int Preferences::GetInt(std::string_view key, int defaultValue) const {
  int64_t value = _impl->Find<int64_t>(key).value_or(defaultValue);
  return static_cast<int>(std::clamp<int64_t>(value, INT32_MIN, INT32_MAX));
}

float Preferences::GetFloat(std::string_view key, float defaultValue) const {
  return static_cast<float>(_impl->Find<double>(key).value_or(defaultValue));
}

std::string Preferences::GetText(std::string_view key, std::string_view defaultValue) const {
  std::optional<std::string> value = _impl->Find<std::string>(key);
  return value ? std::move(*value) : std::string(defaultValue);
}

void Preferences::SetInt(std::string_view key, int value) {
  _impl->Set(key, int64_t{value});
}

void Preferences::SetFloat(std::string_view key, float value) {
  // Through its text, so that the table shows 0.7 and not 0.699999988079071.
  _impl->Set(key, ParseDouble(PlainNumber(value)).value_or(value));
}

void Preferences::SetText(std::string_view key, std::string_view value) {
  _impl->Set(key, std::string(value));
}

bool Preferences::Has(std::string_view key) const {
  std::lock_guard lock(_impl->mutex);
  return _impl->values.contains(key);
}

void Preferences::Delete(std::string_view key) {
  std::lock_guard lock(_impl->mutex);
  auto it = _impl->values.find(key);
  if (it == _impl->values.end()) return;
  _impl->values.erase(it);
  _impl->MarkChanged(key);
}

void Preferences::DeleteAll() {
  std::lock_guard lock(_impl->mutex);
  for (const auto& [key, value] : _impl->values) _impl->MarkChanged(key);
  _impl->values.clear();
}

bool Preferences::Flush() {
  return _impl->Commit();
}

}  // namespace engine
