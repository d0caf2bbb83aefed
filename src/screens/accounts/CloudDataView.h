#pragma once

#include "engine/core/BoundEvent.h"
#include "engine/core/SceneObject.h"

namespace engine {
class Button;
class Label;
}  // namespace engine
namespace online {
class CloudData;
}

namespace screens {

class AuthViewController;
class CloudDifferenceManager;

// The view of who is signed in: what the save holds, and what can be done with it. Saves are
// fetched and compared by it, so it lies on an object that is always active; its parts don't.
class CloudDataView final : public engine::Component {
 public:
  void OnSignIn();
  void OnSignOut();
  void UpdateInfo();
  void ShowCurrentItems();
  void ShowDifferenceManager(online::CloudData* cloudData);
  void OnLogoutButton();
  void UploadSave();
  // Asks first. The account itself stays.
  void RemoveAccount();

  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(CloudDataView);
  void Download();
  void OnUploaded();
  void OnUploadFailed();
  void OnUploadDenied();
  void OnDownloaded();
  void OnDownloadFailed();
  void UploadIfWanted();
  void OnDeleteAccepted();
  void OnDeleted();
  void OnDeleteFailed();
  // While something is on its way, for half a minute at most.
  void StartWaiting(const std::string& message);
  void StopWaiting(const std::string& message);
  engine::Routine GiveUp();
  engine::Routine AskWhenCalm(engine::Ref<online::CloudData> cloudData);

  engine::Ref<AuthViewController> _authViewController;
  engine::Ref<CloudDifferenceManager> _cloudDifferenceManager;
  engine::Ref<engine::Label> _userID, _message;
  engine::Ref<engine::Button> _logoutButton, _uploadSave, _deleteAccount;
  engine::Ref<engine::SceneObject> _itemTemplate, _content;
  bool _wantsUpload = false;  // as soon as it is known what lies in the cloud
  engine::RoutineHandle _patience, _question;
};

}  // namespace screens
