#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/core/Type.h"
#include "engine/platform/DateTime.h"

namespace devtools {

enum class TypeSH { time, trigger, demand, online, backup };

// A copy of the whole save, kept in a file of its own. Each knows the one before and after it on
// its branch. The fields' names and order are stored.
struct SnapShot {
  int32_t idServer = -1;
  int32_t branch = 0;
  int64_t timestamp = 0;  // ticks
  std::string file;       // "SnapShots/<file>.txt"
  TypeSH type = TypeSH::time;
  std::string author;
  std::string prevFile, nextFile;
  std::string name;
  std::string description;
  bool important = false;  // neither counts nor goes when there are too many
  std::string version;
  std::string os;

  engine::DateTime Timestamp() const { return engine::DateTime(timestamp); }
  // What one taken at that moment is called.
  static std::string FileName(engine::DateTime moment);
  std::string Path() const { return "SnapShots/" + file + ".txt"; }
  // The save's text, or none when its file is gone.
  std::optional<std::string> GetJSON() const;
};

// All snapshots of this device, in the order they were taken; kept in "SHDB.txt".
class SnapShotDB {
 public:
  static constexpr const char* File = "SHDB.txt";
  static constexpr int MaxDefault = 100;

  static SnapShotDB Load();
  void Save() const;

  SnapShot& AddSnapshot(const std::string& json, TypeSH type);
  // As it is, of no branch's chain.
  SnapShot& AddExternalSnapshot(const std::string& json, SnapShot record);
  void RemoveSnapshot(const std::string& file);
  SnapShot* Find(const std::string& file);
  SnapShot* ExistServerSnapshot(int32_t serverId);
  // Those that count.
  int GetSnapshotsCount() const;
  std::vector<SnapShot>& All() { return _snapShot; }

  // Settings of the tester, in the preferences.
  static int MaxSnapShots();
  static void SetMaxSnapShots(int count);
  static int TimeToSnapshot();  // seconds; 0: none by themselves
  static void SetTimeToSnapshot(int seconds);
  static int CurrentBranch();
  static void SetCurrentBranch(int branch);
  static int StartBranch();

 private:
  ENGINE_DESCRIBED(SnapShotDB);
  void RemoveOldSnapshot();
  std::string FreeFile(const std::string& wanted);

  std::vector<SnapShot> _snapShot;
};

}  // namespace devtools
