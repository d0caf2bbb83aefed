/*
 * Counts cheat uses, carries out cheats that arrive as JSON, shows the menu button, and makes and
 * restores snapshots of the save. The static methods share one `State`, whose store stays empty
 * until `OpenStore` loads it; `Init` and `AddCheatUses` do that once the counts contain the
 * snapshot cheat. A restore is remembered in the preferences, where `kOriginal` names the kept
 * copy of the present and `IsRestored` tests for that key. Changes to the store are written out
 * with `Save` by the method that makes them.
 */
#include "devtools/cheats/CheatsManager.h"

#include <nlohmann/json.hpp>
#include <regex>

#include "devtools/cheats/CheatMethodInvoker.h"
#include "devtools/cheats/CsvReader.h"
#include "engine/app/Platform.h"
#include "engine/app/Walk.h"
#include "engine/core/AssetStore.h"
#include "engine/core/Json.h"
#include "engine/core/OutsideJson.h"
#include "engine/platform/Log.h"
#include "engine/platform/TextForm.h"
#include "engine/ui/Button.h"
#include "framework/popups/ModalWithClosePopup.h"
#include "framework/popups/PopupNavigationController.h"
#include "framework/save/SaveManager.h"
#include "framework/save/TesterPreferences.h"
#include "framework/time/CastleTime.h"
#include "framework/tools/Tovra.h"
#include "online/FirebaseManager.h"

namespace devtools {

using framework::SaveManager;
using framework::Tovra;
namespace TesterPreferences = framework::TesterPreferences;

ENGINE_TYPE(CheatsManager) {
  type.Base<framework::TovraToolManager>();
  ENGINE_FIELDS(_menuToShow, _buttonTemplate);
  ENGINE_METHODS(OpenCheatsMenu);
}

namespace {

// The cheat that lets this device keep snapshots.
constexpr const char* kSnapshotCheat = "ñwarmpebble";
// The wait while no snapshot period is set, so that a period chosen later is noticed within about
// 30 seconds.
constexpr double kSecondsBetweenLooks = 30;

// What a restore leaves in the preferences; the game clock reads the two times.
constexpr const char* kOriginal = "SnapShotOriginal";
constexpr const char* kRestored = "SnapShotRestores";
constexpr const char* kRestoredTime = "SnapShotDateTime";
constexpr const char* kRealTime = "SnapShotRealTime";

struct State {
  std::map<std::string, int> uses;
  std::optional<SnapShotDB> store;
  bool isTimerPaused = false;
  engine::Event<> created;
  engine::Event<const std::string&> result;
};
State& Current() {
  return engine::State<State>();
}

engine::Preferences& Preferences() {
  return engine::Platform::Current().preferences;
}
engine::DeviceServices& Device() {
  return engine::Platform::Current().device;
}

std::map<std::string, int> ReadUses() {
  if (!Preferences().Has(TesterPreferences::Uses)) return {};
  try {
    return engine::json::ParseOutside(Preferences().GetText(TesterPreferences::Uses));
  } catch (const nlohmann::json::exception& e) {
    engine::Log::Error("The counts of used cheats can't be read: {}", e.what());
    return {};
  }
}

// A missing list reads as empty. An entry that throws is logged and left out without losing the
// others, while one that yields no value becomes a default `T`.
template <class T>
std::vector<T> ReadEach(const nlohmann::ordered_json& cheat, const char* list) {
  std::vector<T> read;
  auto entries = cheat.find(list);
  if (entries == cheat.end()) return read;
  for (const auto& entry : *entries) {
    try {
      read.push_back(engine::json::FromFields<T>(entry.dump()).value_or(T()));
    } catch (const std::exception& e) {
      engine::Log::Error("An entry of a cheat's {} is skipped: {}", list, e.what());
    }
  }
  return read;
}

std::string Join(const std::vector<std::string>& texts) {
  std::string joined;
  for (const std::string& text : texts) joined += (joined.empty() ? "" : ",") + text;
  return joined;
}

std::string Trim(const std::string& text) {
  constexpr const char* kBlanks = " \t\r\n";
  size_t begin = text.find_first_not_of(kBlanks);
  if (begin == std::string::npos) return "";
  // For "  a b " the first non-blank is at 2 and the last at 4, so 4 - 2 + 1 = 3 characters
  // remain: "a b".
  return text.substr(begin, text.find_last_not_of(kBlanks) - begin + 1);
}

void TellStoreIsClosed() {
  constexpr const char* kText = "Usa ñJoinTheHerd y ñWarmPebble para acceder a las snapshots";
  Device().toasts->Show(kText);
  engine::Log::Info(kText);
}

}  // namespace

// --- Use counts ----------------------------------------------------------------------------------

void CheatsManager::OnCreate() {
  online::FirebaseManager::OnCheatsReceived().Add(this, &CheatsManager::OnCheatsReceived);
}

void CheatsManager::Init() {
  // Testing `_menu` keeps a repeated `Init` from adding a second button.
  if (IsMarked() && !_menu) ShowButtonInMenu();
  Current().uses = ReadUses();
  if (Current().uses.contains(kSnapshotCheat)) {
    OpenStore();
  } else {
    // Counts without the snapshot cheat, which includes counts that could not be read, mean that
    // these are deleted at each `Init`.
    for (const char* name : {"SnapShotsToAdd", "SnapShots", SnapShotDB::File}) {
      engine::Platform::Current().files.Delete(name);
    }
  }
}

bool CheatsManager::CheckSubscribeMe(std::map<std::string, int>& cheats) {
  cheats = ReadUses();
  return cheats.contains(kSnapshotCheat) &&
         Preferences().GetInt(TesterPreferences::Registered) == 1;
}

int CheatsManager::GetCheatUses(const std::string& cheat) {
  const auto& uses = Current().uses;
  auto found = uses.find(cheat);
  return found == uses.end() ? 0 : found->second;
}

void CheatsManager::AddCheatUses(const std::string& cheat) {
  auto& uses = Current().uses;
  ++uses[cheat];
  // The first use of the snapshot cheat opens the store at once, without waiting for the next
  // `Init`. Later calls find it loaded and the timer running.
  if (uses.contains(kSnapshotCheat)) OpenStore();
  Preferences().SetText(TesterPreferences::Uses, nlohmann::json(uses).dump());
}

// --- The menu ------------------------------------------------------------------------------------

bool CheatsManager::HasMark() {
  return Preferences().Has(TesterPreferences::Mark);
}

bool CheatsManager::IsMarked() {
  // The mark is the id of the device it was set on, so preferences copied to a device with another
  // id have a mark but don't pass here.
  return HasMark() && Preferences().GetText(TesterPreferences::Mark) == Device().info->Facts().id;
}

void CheatsManager::SetMarked(bool marked) {
  if (marked) {
    Preferences().SetText(TesterPreferences::Mark, Device().info->Facts().id);
  } else {
    Preferences().Delete(TesterPreferences::Mark);
  }
}

void CheatsManager::ShowButtonInMenu() {
  if (!_buttonTemplate || !_menuToShow) return;
  _menu = engine::Instantiate(_buttonTemplate.Get(), _menuToShow);
  if (auto* button = _menu->GetInChildren<engine::Button>(true)) {
    button->onClick.Add(this, &CheatsManager::OpenCheatsMenu);
  }
}

void CheatsManager::HideButtonMenu() {
  if (_menu) engine::Destroy(_menu);
  // Cleared so that `Init` sees that there is no button and can make a new one.
  _menu = nullptr;
}

void CheatsManager::OpenCheatsMenu() {
  auto* navigation = Tovra::PopUp();
  auto* popUp = navigation->GetPopup<framework::ModalWithClosePopup>("CheatsPopup");
  if (!popUp) return;
  popUp->SetonClose({popUp, &framework::NavigationItem::Dismiss});
  navigation->PushNavigationItem(popUp);
}

engine::Event<const std::string&>& CheatsManager::OnResultNotifyCheatSystem() {
  return Current().result;
}

void CheatsManager::TriggerResultNotification(const std::string& message) {
  Current().result.Invoke(message);
}

void CheatsManager::TellFailure(const std::string& why) {
  engine::Log::Error(why);
  TriggerResultNotification(why);
}

// What the cheat of that name does.
static engine::WalkDeed s_openMenu("warm-pebble", [] {
  // Counting comes first because it also opens the snapshot store, which is then there when the
  // menu appears.
  Tovra::CheatsManager()->AddCheatUses(kSnapshotCheat);
  Tovra::CheatsManager()->OpenCheatsMenu();
});

// --- Cheats from the server ----------------------------------------------------------------------

void CheatsManager::RedeemJSONCheats(const std::string& json, const std::string& cheat) {
  // An empty text is read as an empty object: it changes nothing, but still counts as a use if the
  // cheat has a name.
  auto read = engine::json::ParseOutside(json.empty() ? "{}" : json);
  if (!read.is_object()) throw engine::json::Error("the text is no cheat");
  engine::Log::Info("Success");
  // Matches one digit between the double percent signs, so %%0%% to %%9%% are places and %%10%% is
  // not. The search runs over the raw text, whichever field a place stands in.
  static const std::regex kPlace("%%[0-9]%%");
  std::vector<std::string> missing;
  for (std::sregex_iterator found(json.begin(), json.end(), kPlace), end; found != end; ++found) {
    missing.push_back(found->str());
  }
  // This return comes before any variable or method is touched, so a cheat with open places has no
  // effect and isn't counted.
  if (!missing.empty()) {
    std::string message =
        engine::Format("Missing parameters: {0} in the cheat {1}", Join(missing), cheat);
    Device().toasts->Show(message, true);
    engine::Log::Info(message);
    return;
  }
  // Variables are handed over before the first method runs, so the order of the two lists in the
  // text doesn't matter.
  SaveManager::VariablesAssimilation(ReadEach<SaveManager::OperationOnVariable>(read, "Variables"));
  for (const auto& call : ReadEach<CheatMethodInvokeInfo>(read, "Methods")) {
    // An exception from a cheat leaves this method: the remaining calls are dropped and the use
    // isn't counted, but the variables handed over above are not taken back.
    CheatMethodInvoker::Invoke(call);
  }
  if (!cheat.empty()) Tovra::CheatsManager()->AddCheatUses(cheat);
}

std::optional<std::vector<std::string>> CheatsManager::CleanParameters(const std::string& typed,
                                                                       std::string& clean) {
  clean.clear();
  std::vector<std::vector<std::string>> rows = CsvReader::Parse(Trim(typed));
  if (rows.empty()) return std::nullopt;
  // Typing " 5, gold " gives the fields "5" and "gold", and `clean` becomes "5,gold". Rows after
  // the first are ignored.
  for (std::string& field : rows.front()) field = Trim(field);
  clean = Join(rows.front());
  return rows.front();
}

// --- Snapshots -----------------------------------------------------------------------------------

void CheatsManager::OpenStore() {
  // Loading a second time would replace the store in memory, and a second routine would take timed
  // snapshots twice, hence the two tests.
  if (!Current().store) Current().store = SnapShotDB::Load();
  if (!_timer.IsRunning()) _timer = StartRoutine(SaveSnapshots());
}

engine::Routine CheatsManager::SaveSnapshots() {
  while (true) {
    // Asked anew in each round, so a changed period takes effect after the current wait. With a
    // period of 120 the first snapshot is made at once and the next 120 seconds later. A pause
    // skips the snapshot but not the wait.
    int period = SnapShotDB::TimeToSnapshot();
    if (period > 0 && !Current().isTimerPaused) MakeSnapshot(TypeSH::time);
    co_await engine::Seconds(period > 0 ? period : kSecondsBetweenLooks);
  }
}

SnapShotDB* CheatsManager::Store() {
  return Current().store ? &*Current().store : nullptr;
}
engine::Event<>& CheatsManager::OnSnapshotCreated() {
  return Current().created;
}
void CheatsManager::PauseTimer(bool paused) {
  Current().isTimerPaused = paused;
}
bool CheatsManager::IsRestored() {
  return Preferences().Has(kOriginal);
}

SnapShot* CheatsManager::MakeSnapshot(TypeSH type) {
  if (!Store()) {
    TellStoreIsClosed();
    return nullptr;
  }
  engine::Log::Info("Snapshot {}", engine::EnumName(type));
  SnapShot& made = Store()->AddSnapshot(SaveManager::MakeWholeBackup(), type);
  // Saved before the event, so that listeners find the new snapshot already written. The pointer
  // returned leads into the store and should not be kept across later changes to it.
  Store()->Save();
  Current().created.Invoke();
  return &made;
}

void CheatsManager::ReciveSnapshot(const std::string& json, const SnapShot& record) {
  if (!Store()) return TellStoreIsClosed();
  Store()->AddExternalSnapshot(json, record);
  Store()->Save();
}

void CheatsManager::RemoveSnapshot(const std::string& file) {
  if (!Store()) return engine::Log::Info("Snapshot database not initialized");
  Store()->RemoveSnapshot(file);
  Store()->Save();
}

bool CheatsManager::RestoreSnapshot(const std::string& file) {
  if (!Store()) {
    TellStoreIsClosed();
    return false;
  }
  SnapShot* found = Store()->Find(file);
  if (!found) return false;
  // A copy, because making or removing a snapshot below changes the store that `found` points
  // into.
  SnapShot record = *found;
  std::optional<std::string> json = record.GetJSON();
  if (!json) {
    // A record whose text can't be read is of no more use, so it leaves the store as well.
    RemoveSnapshot(file);
    return false;
  }
  // Coming back means asking for the very file that was kept as the present.
  bool isWayBack = Preferences().GetText(kOriginal) == file;
  // Only the first restore keeps the present. Going on from snapshot A to snapshot B leaves
  // `kOriginal` at the copy made before A, so the way back still leads to the tester's own save.
  if (!isWayBack && !IsRestored()) {
    // Not null here: `MakeSnapshot` gives null only without a store, which was ruled out above.
    SnapShot* present = MakeSnapshot(TypeSH::trigger);
    present->name = "Present";
    Preferences().SetText(kOriginal, present->file);
    // `MakeSnapshot` saved before the name was set, so the store is saved once more.
    Store()->Save();
    // Looked up again after the addition, because `nextFile` and `branch` of this record decide
    // below how the history goes on.
    if (SnapShot* again = Store()->Find(file)) record = *again;
  }
  if (!ApplySnap(*json)) return false;
  if (isWayBack) {
    for (const char* key : {kRestoredTime, kOriginal, kRestored, kRealTime})
      Preferences().Delete(key);
    // The copy of the present has served its purpose once the save is back. With `kOriginal`
    // deleted too, the next restore keeps a new one.
    RemoveSnapshot(file);
  } else {
    Preferences().SetText(kRealTime, engine::ToText(framework::CastleTime::Now()));
    Preferences().SetText(kRestoredTime, engine::ToText(record.Timestamp()));
    Preferences().SetText(kRestored, file);
  }
  // A snapshot without a successor is the end of its branch, so play continues there. One that
  // already has a successor would get a second continuation, so a new branch begins instead.
  if (record.nextFile.empty()) {
    SnapShotDB::SetCurrentBranch(record.branch);
  } else {
    SnapShotDB::StartBranch();
  }
  return true;
}

bool CheatsManager::RestorePresent() {
  if (RestoreSnapshot(Preferences().GetText(kOriginal))) return true;
  // A successful return has already deleted these keys. After a failed one they go here, so that
  // `IsRestored` doesn't stay true with nothing to come back to.
  for (const char* key : {kRestoredTime, kOriginal, kRestored, kRealTime})
    Preferences().Delete(key);
  return false;
}

bool CheatsManager::ApplySnap(const std::string& json) {
  return SaveManager::BeginAnewWith(json);
}

void CheatsManager::ReloadScene() {
  engine::GameRun::Current().RequestRestart();
}

void CheatsManager::AnalizePublicSnapshotsFolder() {
  if (!Store()) return;
  engine::DataFolder& files = engine::Platform::Current().files;
  for (const engine::DataFolder::Entry& entry : files.List("SnapShotsToAdd")) {
    std::string path = "SnapShotsToAdd/" + entry.name;
    // Folders and files that can't be read are passed over and stay where they are.
    std::optional<std::string> json = entry.isFolder ? std::nullopt : files.Read(path);
    if (!json) continue;
    Store()->AddExternalSnapshot(*json,
                                 {.branch = SnapShotDB::CurrentBranch(),
                                  .timestamp = entry.created.Ticks(),
                                  .file = entry.name,
                                  .type = TypeSH::backup,
                                  .author = "manual backup",
                                  .name = entry.name,
                                  .description = "backup " + engine::ToText(entry.created),
                                  .important = true,
                                  .version = engine::Assets::LoadText("GameVersion").value_or(""),
                                  .os = "???"});
    // Removed once taken over, so that the next call doesn't add the same file again.
    files.Delete(path);
  }
  Store()->Save();
}

}  // namespace devtools
