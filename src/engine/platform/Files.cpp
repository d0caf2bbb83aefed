/*
 * Replaces files so that a crash or power cut leaves whole data behind. A write goes to a
 * neighbouring unfinished file, which is synced, renamed over the target, and made lasting by
 * syncing the folder; the promise rests on that order. `DataFolder` first turns a name into a path
 * through `Resolve`, then hands it to these functions or the file system. Failures come back as
 * false or an empty value, while `FolderLock` throws when the folder is taken.
 */
#include "engine/platform/Files.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <mutex>
#include <stdexcept>

#include "engine/platform/Log.h"
#include "engine/platform/PrivateFiles.h"

namespace engine {

namespace fs = std::filesystem;

namespace {

constexpr mode_t kPrivateFile = 0600, kPrivateFolder = 0700;
constexpr std::string_view kUnfinished = ".unfinished";

// Writes all of it and waits for the disk.
bool WriteThrough(const std::string& path, std::string_view data, int flags) {
  int file = open(path.c_str(), O_WRONLY | O_CREAT | O_CLOEXEC | flags, kPrivateFile);
  if (file < 0) return false;
  // The mode given to open counts only for a new file, so an existing one gets it here.
  fchmod(file, kPrivateFile);
  while (!data.empty()) {
    ssize_t written = write(file, data.data(), data.size());
    // A signal may interrupt a write before it took anything; that one is simply tried again.
    if (written < 0 && errno == EINTR) continue;
    if (written <= 0) break;
    data.remove_prefix(static_cast<size_t>(written));
  }
  bool whole = data.empty() && fsync(file) == 0;
  // Closes first, so that a failed write doesn't leak the file.
  return close(file) == 0 && whole;
}

void SyncFolder(const fs::path& folder) {
  int file = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (file < 0) return;
  fsync(file);
  close(file);
}

DateTime CreationTime(const fs::path& path) {
#ifdef STATX_BTIME
  struct statx info{};
  if (statx(AT_FDCWD, path.c_str(), 0, STATX_BTIME | STATX_MTIME, &info) != 0) return {};
  const auto& time = info.stx_mask & STATX_BTIME ? info.stx_btime : info.stx_mtime;
  return DateTime::FromUnixSeconds(time.tv_sec).AddTicks(time.tv_nsec / 100);
#else
  struct stat info{};
  return stat(path.c_str(), &info) == 0 ? DateTime::FromUnixSeconds(info.st_mtime) : DateTime();
#endif
}

}  // namespace

bool MakeFolder(const std::string& path) {
  std::error_code error;
  if (path.empty() || fs::is_directory(path, error)) return true;
  fs::path parent = fs::path(path).parent_path();
  // Another program may make the folder between the test and mkdir, so a failed mkdir still counts
  // when the folder is there.
  return MakeFolder(parent.string()) &&
         (mkdir(path.c_str(), kPrivateFolder) == 0 || fs::is_directory(path, error));
}

void MakePrivate(const std::string& path) {
  int file = open(path.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, kPrivateFile);
  if (file >= 0) {
    close(file);
  } else {
    // Never opened: closing it again would end the locks that a database holds on it.
    chmod(path.c_str(), kPrivateFile);
  }
}

std::optional<std::string> ReadFile(const std::string& path) {
  std::error_code error;
  // A folder can be opened as a stream but not read. An empty file gives "", not none.
  if (!fs::is_regular_file(path, error)) return std::nullopt;
  std::ifstream file(path, std::ios::binary);
  std::string data{std::istreambuf_iterator<char>(file), {}};
  if (!file || file.bad()) return std::nullopt;
  return data;
}

bool ReplaceFile(const std::string& from, const std::string& to) {
  int file = open(from.c_str(), O_RDONLY | O_CLOEXEC);
  if (file < 0) return false;
  // Synced before the rename, or a power cut could leave the new name on incomplete data.
  bool isWhole = fsync(file) == 0;
  close(file);
  std::error_code error;
  if (isWhole) fs::rename(from, to, error);
  if (!isWhole || error) return false;
  fs::path folder = fs::path(to).parent_path();
  SyncFolder(folder.empty() ? "." : folder);
  return true;
}

bool WriteFile(const std::string& path, std::string_view data) {
  // Two writers of one file would share the unfinished one.
  static std::mutex mutex;
  std::lock_guard lock(mutex);
  std::error_code error;
  MakeFolder(fs::path(path).parent_path().string());
  std::string unfinished = path + std::string(kUnfinished);
  if (WriteThrough(unfinished, data, O_TRUNC) && ReplaceFile(unfinished, path)) return true;
  Log::Error("Can't write {}", path);
  fs::remove(unfinished, error);
  return false;
}

FolderLock::FolderLock(const std::string& folder) {
  MakeFolder(folder);
  // flock belongs to this opening of the file, so a second lock within the same program is refused
  // too.
  _file = open((fs::path(folder) / "lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, kPrivateFile);
  // A folder that can't hold a lock is no reason not to play.
  if (_file < 0 || flock(_file, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) return;
  // A constructor that throws gets no destructor call, so the file is closed by hand.
  close(_file);
  throw std::runtime_error("the game is open already: its progress lies in " + folder);
}

// Closing ends the lock, as the end of the program does, so a crash leaves none behind; the file
// itself stays.
FolderLock::~FolderLock() {
  if (_file >= 0) close(_file);
}

DataFolder::DataFolder(std::string path) : _path(std::move(path)) {
  if (!MakeFolder(_path)) Log::Error("Can't create the data folder {}", _path);
}

std::optional<std::string> DataFolder::Resolve(std::string_view name) const {
  // A zero byte would cut the path short in system calls.
  if (name.find('\0') != std::string_view::npos || name.find('\\') != std::string_view::npos)
    return std::nullopt;
  fs::path relative(name);
  if (relative.is_absolute()) return std::nullopt;
  // Goes by whole parts: "a..b" is a fine name, while "a/../b" is refused although it stays
  // inside.
  for (const fs::path& part : relative)
    if (part == "..") return std::nullopt;
  return name.empty() ? _path : (fs::path(_path) / relative).string();
}

bool DataFolder::Exists(std::string_view name) const {
  std::error_code error;
  std::optional<std::string> path = Resolve(name);
  return path && fs::exists(*path, error);
}

std::optional<std::string> DataFolder::Read(std::string_view name) const {
  std::optional<std::string> path = Resolve(name);
  return path ? ReadFile(*path) : std::nullopt;
}

bool DataFolder::Write(std::string_view name, std::string_view data) {
  std::optional<std::string> path = Resolve(name);
  return path && WriteFile(*path, data);
}

bool DataFolder::Append(std::string_view name, std::string_view data) {
  std::optional<std::string> path = Resolve(name);
  // Adds in place, without an unfinished file, so a failure midway can leave part of `data` at the
  // end.
  return path && MakeFolder(fs::path(*path).parent_path().string()) &&
         WriteThrough(*path, data, O_APPEND);
}

bool DataFolder::CreateFolder(std::string_view name) {
  std::optional<std::string> path = Resolve(name);
  return path && MakeFolder(*path);
}

std::vector<DataFolder::Entry> DataFolder::List(std::string_view folder) const {
  std::vector<Entry> entries;
  std::optional<std::string> path = Resolve(folder);
  if (!path) return entries;
  std::error_code error;
  // An error ends the loop, and the entries found so far are still given.
  for (fs::directory_iterator it(*path, error), end; !error && it != end; it.increment(error)) {
    std::string name = it->path().filename().string();
    std::error_code ignored;
    if (!name.ends_with(kUnfinished))
      entries.push_back({name, it->is_directory(ignored), CreationTime(it->path())});
  }
  std::sort(entries.begin(), entries.end(),
            [](const Entry& a, const Entry& b) { return a.name < b.name; });
  return entries;
}

bool DataFolder::Delete(std::string_view name) {
  std::optional<std::string> path = Resolve(name);
  std::error_code error;
  // "." gives another text than `_path` but the same folder, so the folders are compared, not the
  // names. A name that doesn't exist passes and counts as deleted.
  if (!path || fs::equivalent(*path, _path, error)) return false;
  fs::remove_all(*path, error);
  return !error;
}

}  // namespace engine
