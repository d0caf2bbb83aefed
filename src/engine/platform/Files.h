#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/platform/DateTime.h"

namespace engine {

// The whole file, or none when it can't be read.
std::optional<std::string> ReadFile(const std::string& path);
// The file holds either the old or the new data, whole, whatever happens meanwhile. Creates the
// folders on the way.
bool WriteFile(const std::string& path, std::string_view data);
// A finished file takes the place of another, or that stays as it is.
bool ReplaceFile(const std::string& from, const std::string& to);

// Two games on one data folder would overwrite each other's progress.
class FolderLock {
 public:
  // Throws std::runtime_error when another program holds the lock.
  explicit FolderLock(const std::string& folder);
  ~FolderLock();
  FolderLock(const FolderLock&) = delete;

 private:
  int _file = -1;
};

// The folder that keeps the player's files. Names are relative to it, with "/" between folders; a
// name that would lead out of it is refused like a missing file.
class DataFolder {
 public:
  struct Entry {
    std::string name;
    bool isFolder = false;
    DateTime created;  // UTC; `Write` counts as creation
  };

  explicit DataFolder(std::string path);

  const std::string& Path() const { return _path; }
  // The full path of a name, or none when it leads out. "" is the folder itself.
  std::optional<std::string> Resolve(std::string_view name) const;

  bool Exists(std::string_view name) const;
  std::optional<std::string> Read(std::string_view name) const;
  bool Write(std::string_view name, std::string_view data);
  bool Append(std::string_view name, std::string_view data);
  bool CreateFolder(std::string_view name);
  // Sorted by name, byte by byte.
  std::vector<Entry> List(std::string_view folder = "") const;
  // A file, or a folder with all it holds; true when it is gone. Never the data folder itself.
  bool Delete(std::string_view name);

 private:
  std::string _path;
};

}  // namespace engine
