#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "devtools/cheats/CheatsServer.h"
#include "devtools/cheats/SnapShot.h"
#include "engine/core/BoundEvent.h"
#include "framework/tools/TovraToolManager.h"

namespace devtools {

// What testers use on the running game: cheats, the hidden menu, and snapshots of the save;
// `Tovra::CheatsManager()`. Only a device that the cheats' server has marked shows any of it.
class CheatsManager final : public framework::TovraToolManager {
 public:
  static int GetCheatUses(const std::string& cheat);
  // Whether testers keep snapshots on this device and the cheats' server knows it. May be asked
  // before `Init`; tells how often each cheat was used.
  static bool CheckSubscribeMe(std::map<std::string, int>& cheats);
  void AddCheatUses(const std::string& cheat);

  // The menu. Its button stands on the home screen of a device that carries the mark.
  void ShowButtonInMenu();
  void HideButtonMenu();
  void OpenCheatsMenu();
  static bool IsMarked();
  // Also by another device, whose preferences were copied.
  static bool HasMark();
  static void SetMarked(bool marked);
  static engine::Event<const std::string&>& OnResultNotifyCheatSystem();
  static void TriggerResultNotification(const std::string& message);
  // Why a cheat can't be done: into the log, and to the tester.
  static void TellFailure(const std::string& why);

  // A cheat as the server sends it: {"Variables": [...], "Methods": [...]}. One that still holds
  // places for parameters is refused whole; entries that can't be read are skipped. Throws for what
  // is no cheat.
  static void RedeemJSONCheats(const std::string& json, const std::string& cheat);
  // The fields of what was typed, trimmed; none for blanks. `clean` is them joined by commas.
  static std::optional<std::vector<std::string>> CleanParameters(const std::string& typed,
                                                                 std::string& clean);

  // Snapshots. Without the cheat that allows them there is no store.
  static SnapShotDB* Store();
  static engine::Event<>& OnSnapshotCreated();
  // None without a store.
  static SnapShot* MakeSnapshot(TypeSH type);
  static void RemoveSnapshot(const std::string& file);
  // The save becomes that of the snapshot, and the game begins anew. The first time, the present is
  // kept to come back to. False when it can't be read.
  static bool RestoreSnapshot(const std::string& file);
  // Back to the present. False when its copy is gone; then only the clock comes back.
  static bool RestorePresent();
  static bool IsRestored();
  // Takes over what lies in the folder "SnapShotsToAdd".
  static void AnalizePublicSnapshotsFolder();
  // Replaces the save; changes nothing for a text that is no backup.
  static bool ApplySnap(const std::string& json);
  static void ReloadScene();
  // Takes in one that came from elsewhere.
  static void ReciveSnapshot(const std::string& json, const SnapShot& record);
  // While somebody looks at the list.
  static void PauseTimer(bool paused);

  // The cheats' server, at `MakersServices::cheatsUrl`. Each of these returns at once, and every
  // request is answered, also when nothing was reached.
  using Callback = std::function<void()>;
  static std::string Domain();
  // Makes this device known under a tester's address.
  static void SubscribeMe(const std::string& username, bool disableTokenCheck = false);
  // With the key that the server mailed.
  static void VerifyMe(const std::string& key, Callback OnSuccess = {}, Callback OnError = {});
  // Nothing happens for one that the server has; `json` is its file's text if none is given.
  static void UploadSnapshot(const SnapShot& snapShot, std::optional<std::string> json = {});
  static void DownloadSnapshot(const std::string& idSnapshotServer);
  static engine::Event<int>& OnUploadSetSuccess();  // with its number on the server
  static engine::Event<>& OnUploadSetFail();
  static engine::Event<int>& OnUpdateSetSuccess();  // the server had it already, by that number
  static engine::Event<>& OnUpdateSetFail();
  static engine::Event<>& OnDownloadSetSuccess();
  static engine::Event<>& OnDownloadSetFail();
  // Recorded touches.
  static void UploadMacro(const std::string& name, const std::string& description,
                          const std::string& macro, engine::DateTime creationTime,
                          std::function<void(int idMacro)> OnSuccess, Callback OnError = {});
  static void DownloadMacro(int idMacro, std::function<void(const Macro&)> OnSuccess,
                            Callback OnError = {});

  void OnCreate() override;
  void Init() override;

 private:
  ENGINE_DESCRIBED(CheatsManager);
  void OnCheatsReceived(const std::string& json, const std::string& cheat) {
    RedeemJSONCheats(json, cheat);
  }
  void OpenStore();
  engine::Routine SaveSnapshots();

  engine::Ref<engine::SceneObject> _menuToShow;
  engine::Ref<engine::SceneObject> _buttonTemplate;
  engine::Ref<engine::SceneObject> _menu;
  engine::RoutineHandle _timer;
};

}  // namespace devtools
