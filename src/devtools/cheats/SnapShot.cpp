/*
 * Keeps the list of saved games and the text file that belongs to each entry. Load reads the list,
 * the Add methods write a save's file and append its record, and the removing ones delete both and
 * mend the links between neighbours. Limits, counters and the current branch live in the
 * preferences, not in the list. A record that was added stays in memory only until Save is called.
 */
#include "devtools/cheats/SnapShot.h"

#include <algorithm>

#include "engine/app/Platform.h"
#include "engine/core/AssetStore.h"
#include "engine/core/Json.h"
#include "engine/platform/Log.h"
#include "engine/platform/TextForm.h"
#include "framework/time/NTimeManager.h"

namespace devtools {

ENGINE_ENUM(TypeSH, time, trigger, demand, online, backup);

ENGINE_TYPE(SnapShot) {
  ENGINE_FIELDS(idServer, branch, timestamp, file, type, author, prevFile, nextFile, name,
                description, important, version, os);
}
// Described by hand because the stored name, "snapShot", differs from the member's.
ENGINE_TYPE(SnapShotDB) {
  type.Field("snapShot", &SnapShotDB::_snapShot);
}

namespace {

engine::Preferences& Preferences() {
  return engine::Platform::Current().preferences;
}
engine::DataFolder& Files() {
  return engine::Platform::Current().files;
}

}  // namespace

// The name becomes part of a path, where a '/' would act as a folder. A text such as "01/02/2024
// 10:20:30" would give "Snapshot_01-02-2024T10-20-30".
std::string SnapShot::FileName(engine::DateTime moment) {
  std::string name = "Snapshot_" + engine::ToText(moment);
  std::ranges::replace(name, ' ', 'T');
  std::ranges::replace(name, '/', '-');
  std::ranges::replace(name, ':', '-');
  return name;
}

std::optional<std::string> SnapShot::GetJSON() const {
  return Files().Read(Path());
}

// Creates the folders first, so that later writes find them. A list that is absent or can't be
// parsed gives an empty one, and the caller gets no exception.
SnapShotDB SnapShotDB::Load() {
  Files().CreateFolder("SnapShots");
  Files().CreateFolder("SnapShotsToAdd");
  try {
    return engine::json::FromFields<SnapShotDB>(Files().Read(File).value_or(""))
        .value_or(SnapShotDB());
  } catch (const engine::json::Error& e) {
    engine::Log::Error("The list of snapshots can't be read: {}", e.what());
    return {};
  }
}

void SnapShotDB::Save() const {
  Files().Write(File, engine::json::ToFields(*this));
}

// Files are the keys of the links, so they must differ. If "X" is taken, "X_2" is tried, then
// "X_3". Only the list is searched, not the folder.
std::string SnapShotDB::FreeFile(const std::string& wanted) {
  std::string name = wanted;
  for (int i = 2; Find(name); ++i) name = wanted + "_" + engine::ToText(i);
  return name;
}

// At most one old entry goes for each new one: at a limit of 100 with 100 counted, one leaves and
// the count is 100 again. If none may go, the new one is added all the same. The returned
// reference holds only until the list changes.
SnapShot& SnapShotDB::AddSnapshot(const std::string& json, TypeSH type) {
  if (GetSnapshotsCount() >= MaxSnapShots()) RemoveOldSnapshot();
  int branch = CurrentBranch();
  int number = Preferences().GetInt("lastSnapshotID");
  engine::DateTime now = framework::NTimeManager::CurrentTime();
  SnapShot made{.branch = branch,
                .timestamp = now.Ticks(),
                .file = FreeFile(SnapShot::FileName(now)),
                .type = type,
                .name = engine::Format("Snapshot-{0}-{1}", branch, number),
                .version = engine::Assets::LoadText("GameVersion").value_or(""),
                .os = "Android"};
  // Searching from the back finds the entry of this branch that was added last.
  auto last = std::find_if(_snapShot.rbegin(), _snapShot.rend(),
                           [branch](const SnapShot& s) { return s.branch == branch; });
  if (last != _snapShot.rend()) {
    made.prevFile = last->file;
    // Has to happen before emplace_back, which may move the elements and leave `last` dangling.
    last->nextFile = made.file;
  } else if (branch != 0) {
    // The first snapshot of a later branch is linked back to the file named in this preference;
    // the other side gets no forward link.
    made.prevFile = Preferences().GetText("SnapShotRestores");
  }
  Preferences().SetInt("lastSnapshotID", number + 1);
  Files().Write(made.Path(), json);
  return _snapShot.emplace_back(std::move(made));
}

SnapShot& SnapShotDB::AddExternalSnapshot(const std::string& json, SnapShot record) {
  if (GetSnapshotsCount() >= MaxSnapShots()) RemoveOldSnapshot();
  record.file = FreeFile(record.file);
  Files().Write(record.Path(), json);
  return _snapShot.emplace_back(std::move(record));
}

void SnapShotDB::RemoveOldSnapshot() {
  // Without its first copy a restored game would find no way back.
  std::string wayBack = Preferences().GetText("SnapShotOriginal");
  // Only the head of a chain may go. Once it is removed, RemoveSnapshot empties the next one's
  // prevFile, which makes that one the next candidate.
  auto oldest = std::ranges::find_if(_snapShot, [&](const SnapShot& s) {
    return !s.important && s.prevFile.empty() && s.file != wayBack;
  });
  if (oldest == _snapShot.end()) {
    engine::Log::Error("Nothing to delete!!(SNAPSHOTS exceed the indicated size: {})",
                       MaxSnapShots());
    return;
  }
  // The copy keeps the argument from pointing into the vector that is about to be changed.
  RemoveSnapshot(std::string(oldest->file));
  Save();
}

// Joins the neighbours: with A, B and C in a chain, removing B makes C's prevFile A and A's
// nextFile C. An unknown file changes nothing.
void SnapShotDB::RemoveSnapshot(const std::string& file) {
  SnapShot* found = Find(file);
  if (!found) return;
  // A copy, since the loop and the erasing below still need its links after the element may have
  // moved.
  SnapShot removed = *found;
  for (SnapShot& other : _snapShot) {
    if (other.prevFile == removed.file) other.prevFile = removed.prevFile;
    if (other.nextFile == removed.file) other.nextFile = removed.nextFile;
  }
  Files().Delete(removed.Path());
  std::erase_if(_snapShot, [&](const SnapShot& s) { return s.file == removed.file; });
}

SnapShot* SnapShotDB::Find(const std::string& file) {
  auto found = std::ranges::find(_snapShot, file, &SnapShot::file);
  return found == _snapShot.end() ? nullptr : &*found;
}

// Snapshots without a server copy all hold -1, so looking for -1 would give the first of those.
SnapShot* SnapShotDB::ExistServerSnapshot(int32_t serverId) {
  auto found = std::ranges::find(_snapShot, serverId, &SnapShot::idServer);
  return found == _snapShot.end() ? nullptr : &*found;
}

int SnapShotDB::GetSnapshotsCount() const {
  return static_cast<int>(std::ranges::count(_snapShot, false, &SnapShot::important));
}

int SnapShotDB::MaxSnapShots() {
  return Preferences().GetInt("MasSnapShots", MaxDefault);
}
void SnapShotDB::SetMaxSnapShots(int count) {
  Preferences().SetInt("MasSnapShots", count);
}
int SnapShotDB::TimeToSnapshot() {
  return Preferences().GetInt("timeToSnapshot");
}
void SnapShotDB::SetTimeToSnapshot(int seconds) {
  Preferences().SetInt("timeToSnapshot", seconds);
}
int SnapShotDB::CurrentBranch() {
  return Preferences().GetInt("currBranchId");
}
void SnapShotDB::SetCurrentBranch(int branch) {
  Preferences().SetInt("currBranchId", branch);
}

// "branchId" counts the branches ever started, apart from the current one, so going back to an old
// branch doesn't reuse a number. With a count of 3 while on branch 1, the new one is 4.
int SnapShotDB::StartBranch() {
  int branch = Preferences().GetInt("branchId") + 1;
  Preferences().SetInt("branchId", branch);
  SetCurrentBranch(branch);
  return branch;
}

}  // namespace devtools
