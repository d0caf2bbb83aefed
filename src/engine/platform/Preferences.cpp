/*
 * Keeps the settings in memory and stores them in an SQLite file from a background thread. Setters
 * change `values` and note the key in `changed`; the end of a step moves these keys with their
 * values to `ready`, and `Commit` writes `ready` in one transaction. Until `EndStep` is first
 * called, a commit ends the step itself. A second file holds a copy, which `Open` combines with
 * whatever can be salvaged when the main file can't be read. `commitMutex` orders the writing and
 * is taken before `mutex`, which guards the memory.
 */
#include "engine/platform/Preferences.h"

#include <sqlite3.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <condition_variable>
#include <cstring>
#include <filesystem>
#include <limits>
#include <map>
#include <mutex>
#include <optional>
#include <set>
#include <stdexcept>
#include <thread>
#include <utility>
#include <variant>

#include "engine/platform/Files.h"
#include "engine/platform/Log.h"
#include "engine/platform/PrivateFiles.h"

namespace engine {

namespace {

using Value = Preferences::Value;
using Values = Preferences::Values;
using Keys = std::set<std::string, std::less<>>;
// A key without a value is to be removed.
using Changes = std::map<std::string, std::optional<Value>, std::less<>>;
using std::chrono::steady_clock;
namespace fs = std::filesystem;

// Changes gather for this long, so that a burst costs one commit. An urgent step cuts it short.
constexpr auto kCommitDelay = std::chrono::milliseconds(400);
constexpr auto kRetryDelay = std::chrono::seconds(2);
constexpr auto kCopyInterval = std::chrono::seconds(60);
constexpr auto kReadPatience = std::chrono::seconds(10);
// SQLite's own wait for a lock, within one call. A single try during `kReadPatience` can thus take
// seconds.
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
    MakePrivate(path);
    int code = sqlite3_open_v2(path.c_str(), &_db,
                               SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE | SQLITE_OPEN_FULLMUTEX,
                               nullptr);
    // A failed open can still leave a handle, which `Close` or the destructor releases.
    if (code != SQLITE_OK) return code;
    sqlite3_busy_timeout(_db, kLockPatienceMilliseconds);
    return Run("PRAGMA synchronous = FULL");
  }

  // Only in a new file: one that has lost its table must not pass for that of a new player.
  int Create() { return Run("CREATE TABLE preferences(key TEXT PRIMARY KEY NOT NULL, value)"); }

  void Close() {
    sqlite3_close_v2(_db);
    // Makes a second close, such as the destructor's, do nothing.
    _db = nullptr;
  }

  int Load(Values& values) {
    // Stops at the first problem; a sound file gives the single row "ok".
    Statement check = Prepare("PRAGMA quick_check(1)");
    if (!check || sqlite3_step(check.get()) != SQLITE_ROW) return sqlite3_errcode(_db);
    if (Column(check.get(), 0) != "ok") return SQLITE_CORRUPT;
    return Read(values, "SELECT key, value FROM preferences");
  }

  // Reads what can be read of a damaged file: up to the damage, and back to it from the end.
  void Salvage(Values& values) {
    // NOT INDEXED walks the table itself, so damage in the index of the keys doesn't matter. An
    // error just ends the walk, and the rows read before it stay in `values`.
    Read(values, "SELECT key, value FROM preferences NOT INDEXED ORDER BY rowid");
    Read(values, "SELECT key, value FROM preferences NOT INDEXED ORDER BY rowid DESC");
  }

  // In one transaction.
  int Save(const Changes& changes) {
    // Takes the write lock at once, so a locked file fails here with nothing to roll back.
    int code = Run("BEGIN IMMEDIATE");
    if (code != SQLITE_OK) return code;
    code = SaveEach(changes);
    if (code == SQLITE_OK) code = Run("COMMIT");
    // A failed COMMIT can leave the transaction open, and then the next BEGIN would fail. The
    // caller gets the first error, not the result of the rollback.
    if (code != SQLITE_OK) Run("ROLLBACK");
    return code;
  }

  // Writes all that is stored to a new file.
  int CopyTo(const std::string& path) {
    MakePrivate(path);
    // Accepts only a target that is absent or empty, so an old one has to be removed before the
    // call.
    Statement copy = Prepare("VACUUM INTO ?");
    if (!copy) return sqlite3_errcode(_db);
    Bind(copy.get(), 1, path);
    int code = sqlite3_step(copy.get());
    return code == SQLITE_DONE ? SQLITE_OK : code;
  }

 private:
  int Read(Values& values, const char* query) {
    Statement read = Prepare(query);
    if (!read) return sqlite3_errcode(_db);
    int code;
    while ((code = sqlite3_step(read.get())) == SQLITE_ROW) {
      std::string key = Column(read.get(), 0);
      // The value column has no declared type, so SQLite gives back the type that was bound: 1
      // stays an integer and 1.0 a float. `Find` relies on this.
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

  int SaveEach(const Changes& changes) {
    Statement put = Prepare("INSERT OR REPLACE INTO preferences(key, value) VALUES(?, ?)");
    Statement remove = Prepare("DELETE FROM preferences WHERE key = ?");
    if (!put || !remove) return sqlite3_errcode(_db);
    for (const auto& [key, value] : changes) {
      sqlite3_stmt* s = value ? put.get() : remove.get();
      // A statement that has run must be reset before it is bound again; on the first round this
      // changes nothing.
      sqlite3_reset(s);
      Bind(s, 1, key);
      if (value) std::visit([&](const auto& v) { Bind(s, 2, v); }, *value);
      int code = sqlite3_step(s);
      if (code != SQLITE_DONE) return code;
    }
    return SQLITE_OK;
  }

  static void Bind(sqlite3_stmt* s, int at, int64_t v) { sqlite3_bind_int64(s, at, v); }
  // SQLite stores not-a-number as NULL, which `Read` turns back.
  static void Bind(sqlite3_stmt* s, int at, double v) { sqlite3_bind_double(s, at, v); }
  static void Bind(sqlite3_stmt* s, int at, const std::string& v) {
    // SQLITE_STATIC means that SQLite makes no copy: the string must outlive the step. Both
    // callers bind strings that their own caller holds.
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

// Removes what a database leaves beside its file. SQLite would apply it to the file's successor.
void RemoveJournals(const std::string& path) {
  std::error_code none;
  for (const char* suffix : {"-journal", "-wal", "-shm"}) fs::remove(path + suffix, none);
}

// Tells damage from trouble that may pass, such as a lock. The low byte is the primary code: the
// extended code 267 & 0xff gives 11, SQLITE_CORRUPT.
bool IsDamage(int code) {
  // A plain error means that the table has another shape.
  return (code & 0xff) == SQLITE_CORRUPT || (code & 0xff) == SQLITE_NOTADB || code == SQLITE_ERROR;
}

// Size counts, not existence, because opening a database can leave an empty file behind.
bool HasContent(const std::string& path) {
  std::error_code error;
  auto size = fs::file_size(path, error);
  return !error && size > 0;
}

// Gives the damaged file a second name that it keeps when another takes its place.
bool KeepDamaged(const std::string& path) {
  std::string name;
  std::error_code error;
  for (int i = 1; name.empty() || fs::exists(name, error); i++)
    name = path + ".damaged-" + IntegerText(int64_t{i});
  // A link needs no second set of the data; the copy is for file systems without links.
  fs::create_hard_link(path, name, error);
  if (error) fs::copy_file(path, name, error);
  return !error;
}

}  // namespace

struct Preferences::Impl {
  std::string path, copyPath;
  Table table;
  // The main file has content that couldn't be read. `WriteAnew` must give it a second name before
  // replacing it.
  bool isDamaged = false;
  // There is no sound file yet: the next commit writes one, of all values.
  bool writesAnew = false;
  bool isCopyDamaged = false;

  mutable std::mutex mutex;  // guards all up to the next gap
  Values values;
  Keys changed;   // since the last step
  Changes ready;  // of whole steps, to be committed together
  // Set by the first `EndStep`. From then on the background commits only whole steps.
  bool hasSteps = false;
  // `Hurry` sets the second; the end of the step turns it into the first, which ends the
  // committer's delay.
  bool isUrgent = false, isUrgentStep = false;
  bool ending = false;
  std::condition_variable wake;

  std::mutex commitMutex;  // held for a whole commit, and taken before `mutex`
  // Atomic because `IsFailing` reads it without a lock.
  std::atomic<bool> failing = false;
  bool hasChangedSinceCopy = false;
  steady_clock::time_point nextCopy = steady_clock::now() + kCopyInterval;

  std::thread committer;

  void Open(const std::string& file) {
    path = file;
    copyPath = file + ".copy";
    auto patience = steady_clock::now() + kReadPatience;
    int code = Read();
    while (code != SQLITE_OK && !IsDamage(code) && HasContent(path)) {
      // Without its content the player would start anew, and later lose what is there.
      if (steady_clock::now() > patience) {
        throw std::runtime_error("the progress in " + path +
                                 " can't be read: " + sqlite3_errstr(code));
      }
      std::this_thread::sleep_for(std::chrono::milliseconds(100));
      code = Read();
    }
    // With a new file `Read` fails for want of the table, but there is no content: nothing is
    // damaged, and the file is written anew.
    isDamaged = HasContent(path) && code != SQLITE_OK;
    writesAnew = code != SQLITE_OK;
    if (code == SQLITE_OK) return;

    // What the last copy holds, and on top whatever is newer and can be read.
    Values salvaged = std::exchange(values, {});
    // A copy that was never made is not a damaged one.
    isCopyDamaged = !ReadCopy(values) && HasContent(copyPath);
    if (isDamaged) {
      Log::Error("The preferences are damaged ({}): {} could be read, {} are in the last copy.",
                 sqlite3_errstr(code), salvaged.size(), values.size());
    } else if (!IsDamage(code)) {
      Log::Error("The preferences can't be stored yet: {}", sqlite3_errstr(code));
    }
    for (auto& [key, value] : salvaged) values[key] = std::move(value);
    // The new file starts empty, so it needs every value, not just changes. No lock is needed, as
    // the committer starts only after `Open`.
    for (const auto& [key, value] : values) ready[key] = value;
    if (!ready.empty()) Commit(true);
  }

  // False when not all of it could be read.
  bool ReadCopy(Values& copied) const {
    Table copy;
    // The size is checked first because opening would create a missing file.
    if (!HasContent(copyPath) || copy.Open(copyPath) != SQLITE_OK) return false;
    if (copy.Load(copied) == SQLITE_OK) return true;
    copy.Salvage(copied);
    return false;
  }

  // Leaves the table open when all is well.
  int Read() {
    values.clear();
    int code = table.Open(path);
    if (code == SQLITE_OK) code = table.Load(values);
    if (code == SQLITE_OK) return code;
    if (IsDamage(code)) {
      // `Load` may have stopped halfway, so the salvage starts from nothing.
      values.clear();
      table.Salvage(values);
    }
    table.Close();
    return code;
  }

  template <class T>
  std::optional<T> Find(std::string_view key) const {
    std::lock_guard lock(mutex);
    auto it = values.find(key);
    if (it == values.end()) return std::nullopt;
    // A value of another type counts as missing: asking for an integer where 1.0 is stored gives
    // the default.
    const T* value = std::get_if<T>(&it->second);
    return value ? std::optional<T>(*value) : std::nullopt;
  }

  void Set(std::string_view key, Value value) {
    std::lock_guard lock(mutex);
    auto it = values.find(key);
    if (it == values.end()) {
      // A new key or a different value is marked below; an equal value returns early and costs no
      // commit. The type counts too, so 1 over 1.0 is a change.
      values.emplace(key, std::move(value));
    } else if (it->second == value) {
      return;
    } else {
      it->second = std::move(value);
    }
    MarkChanged(key);
  }

  // With `mutex` held, as the next two.
  void MarkChanged(std::string_view key) {
    bool first = changed.empty();
    changed.emplace(key);
    // The first change is enough to wake the committer. Once there are steps, `EndStep` wakes it
    // instead, as an unfinished step is no work yet.
    if (first && !hasSteps) wake.notify_one();
  }

  void FinishStep() {
    for (const std::string& key : changed) {
      auto it = values.find(key);
      // Takes the value as it is now: a key set three times in a step is stored once, and a key
      // that is gone becomes a removal. It also overrides what an earlier step left waiting.
      ready.insert_or_assign(key, it == values.end() ? std::nullopt : std::optional(it->second));
    }
    changed.clear();
    if (std::exchange(isUrgentStep, false)) isUrgent = true;
  }

  bool HasWork() const { return !ready.empty() || (!hasSteps && !changed.empty()); }

  bool Commit(bool withUnfinishedStep) {
    // Keeps a `Flush` and the committer from writing at once, which could put an older value over
    // a newer one.
    std::lock_guard commitLock(commitMutex);
    Changes changes;
    {
      std::lock_guard lock(mutex);
      if (withUnfinishedStep || !hasSteps) FinishStep();
      // Emptying `ready` here lets setters go on while the disk is busy.
      changes.swap(ready);
      // Cleared even if the save then fails; otherwise the committer would try again without its
      // delay.
      isUrgent = false;
    }
    if (changes.empty()) return true;

    // `WriteAnew` needs every value. `Open` puts them all in `ready`, and a failed commit puts
    // them back, so the next try has them too.
    int code = writesAnew ? WriteAnew(changes) : table.Save(changes);
    if (code != SQLITE_OK) {
      // `failing` still holds the last outcome, so a run of failures logs one error.
      if (!failing) Log::Error("The preferences can't be written: {}", sqlite3_errstr(code));
      std::lock_guard lock(mutex);
      ready.merge(changes);  // what changed again meanwhile stays
    }
    failing = code != SQLITE_OK;
    hasChangedSinceCopy |= !failing;
    return !failing;
  }

  // The damaged file stays in its place until its successor is whole on the disk.
  int WriteAnew(const Changes& all) {
    std::string fresh = path + ".new";
    std::error_code error;
    // What an interrupted try left here would make `Create` fail, as the table would exist
    // already.
    fs::remove(fresh, error);
    RemoveJournals(fresh);
    // Hides the member of the same name, which is opened again below as `this->table`.
    Table table;
    int code = table.Open(fresh);
    if (code == SQLITE_OK) code = table.Create();
    if (code == SQLITE_OK) code = table.Save(all);
    table.Close();
    if (code != SQLITE_OK) return code;
    // If the damaged file can't be kept, it isn't replaced either. Once it is kept, the flag
    // falls, so a later try makes no further name for it.
    if (isDamaged && !KeepDamaged(path)) return SQLITE_CANTOPEN;
    isDamaged = false;
    RemoveJournals(path);
    if (!ReplaceFile(fresh, path)) return SQLITE_CANTOPEN;
    code = this->table.Open(path);
    writesAnew = code != SQLITE_OK;
    return code;
  }

  void KeepCopy() {
    std::lock_guard commitLock(commitMutex);
    if (!hasChangedSinceCopy || writesAnew) return;
    // Set before the attempt, so that a failed copy also waits for the interval while an older
    // copy exists.
    nextCopy = steady_clock::now() + kCopyInterval;
    if (isCopyDamaged && !KeepDamaged(copyPath)) return;
    isCopyDamaged = false;
    std::string fresh = copyPath + ".new";
    std::error_code error;
    fs::remove(fresh, error);
    // The old copy stays until the new one is complete.
    if (table.CopyTo(fresh) == SQLITE_OK && ReplaceFile(fresh, copyPath)) {
      hasChangedSinceCopy = false;
    } else {
      fs::remove(fresh, error);
    }
  }

  void CommitInBackground() {
    auto delay = std::chrono::milliseconds(kCommitDelay);
    std::unique_lock lock(mutex);
    while (!ending) {
      wake.wait(lock, [&] { return ending || HasWork(); });
      // Waits on so that more changes can join, unless a step is urgent. On ending it leaves the
      // last commit to the destructor.
      if (wake.wait_for(lock, delay, [&] { return ending || isUrgent; }) && ending) break;
      // `Commit` locks `mutex` itself, and only after `commitMutex`.
      lock.unlock();
      delay = Commit(false) ? kCommitDelay : std::chrono::milliseconds(kRetryDelay);
      if (steady_clock::now() > nextCopy || !HasContent(copyPath)) KeepCopy();
      lock.lock();
    }
  }
};

Preferences::Preferences(const std::string& folder) : _impl(std::make_unique<Impl>()) {
  MakeFolder(folder);
  _impl->Open((fs::path(folder) / "preferences.sqlite").string());
  // Started last: `Open` works on the values without a lock, and if it throws there is no thread
  // to join.
  _impl->committer = std::thread([impl = _impl.get()] { impl->CommitInBackground(); });
}

Preferences::~Preferences() {
  {
    std::lock_guard lock(_impl->mutex);
    // Set under the lock, or the committer could miss it between its check and its sleep.
    _impl->ending = true;
  }
  _impl->wake.notify_one();
  _impl->committer.join();
  // After the join nothing else commits in the background. This includes an unfinished step and
  // makes a copy without waiting for the interval.
  if (_impl->Commit(true)) _impl->KeepCopy();
}

int Preferences::GetInt(std::string_view key, int defaultValue) const {
  int64_t value = _impl->Find<int64_t>(key).value_or(defaultValue);
  // The table can hold more than an int: 3000000000 gives 2147483647.
  return static_cast<int>(std::clamp<int64_t>(value, INT32_MIN, INT32_MAX));
}

float Preferences::GetFloat(std::string_view key, float defaultValue) const {
  return static_cast<float>(_impl->Find<double>(key).value_or(defaultValue));
}

std::string Preferences::GetText(std::string_view key, std::string_view defaultValue) const {
  std::optional<std::string> value = _impl->Find<std::string>(key);
  return value ? std::move(*value) : std::string(defaultValue);
}

// Opens and reads the whole copy at each call, and never looks at the current values. A missing
// key or another type gives an empty text.
std::string Preferences::CopiedText(std::string_view key) const {
  Values copied;
  _impl->ReadCopy(copied);
  auto it = copied.find(key);
  const std::string* text = it == copied.end() ? nullptr : std::get_if<std::string>(&it->second);
  return text ? *text : "";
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

Preferences::Values Preferences::All() const {
  std::lock_guard lock(_impl->mutex);
  return _impl->values;
}

void Preferences::Set(std::string_view key, Value value) {
  _impl->Set(key, std::move(value));
}

// True for a value of any type, so `GetInt` may still give its default for such a key.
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
  // Marked before the values go, since the keys come from there. `FinishStep` then finds none of
  // them and records removals.
  for (const auto& [key, value] : _impl->values) _impl->MarkChanged(key);
  _impl->values.clear();
}

void Preferences::EndStep() {
  std::lock_guard lock(_impl->mutex);
  // Set even when nothing changed, so that later steps aren't committed halfway.
  _impl->hasSteps = true;
  if (_impl->changed.empty()) return;
  _impl->FinishStep();
  _impl->wake.notify_one();
}

void Preferences::Hurry() {
  std::lock_guard lock(_impl->mutex);
  // Nothing is woken yet: the step has to end first.
  _impl->isUrgentStep = true;
}

// Writes on the caller's thread, after any commit under way, and includes an unfinished step.
bool Preferences::Flush() {
  return _impl->Commit(true);
}

bool Preferences::IsFailing() const {
  return _impl->failing;
}

}  // namespace engine
