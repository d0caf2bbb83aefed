#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/core/BoundEvent.h"
#include "online/Singleton.h"
#include "online/accounts/ICloudSave.h"
#include "online/accounts/User.h"

namespace online {

class CloudAvatarData;
class CloudData;
class IDataCloud;

// Moves the saved game between the device and the account that is signed in, and asks the player
// when the two disagree. Never uploads on its own.
class CloudManager : public Singleton<CloudManager> {
 public:
  // None while nobody is signed in.
  std::optional<User> currentUser;
  bool canUpload = false;
  // The downloaded save was compared since the game came back or the player logged out.
  bool saveChecked = false;
  // The account differs from the one that this device's save last went to.
  bool areDifferentAccounts = false;

  CloudData* Data() const { return _cloudData; }
  CloudAvatarData* AvatarData() const { return _cloudAvatarData; }
  void Register(IDataCloud* part);

  // None before the first sign-in.
  ICloudSave* AuthClass();
  void SetAuthClass(ICloudSave* backend) { _authClass = backend; }

  void DownloadDataFromCloud();
  void CheckSave();
  void UploadDataToCloud();
  void UploadLocalSave();
  void WriteData();
  void KeepCloudData();
  void DeleteUser();
  void AfterUserRemoved();
  void OnLoginSuccess();

  static engine::Event<>& OnUploadSuccess();
  static engine::Event<>& OnUploadFailed();
  static engine::Event<>& OnUploadDenied();
  static engine::Event<>& OnDownloadCloudInfo();
  static engine::Event<>& OnDownloadSuccess();
  static engine::Event<>& OnDownloadFailed();
  static engine::Event<>& OnCloudManagerSignIn();
  static engine::Event<CloudData*>& OnConflictResolver();

  void OnEnable() override;
  void OnDisable() override;
  void OnPause(bool paused) override;

 private:
  ENGINE_DESCRIBED(CloudManager);
  void SetAuthClass();
  bool SetDownloadedDataToLocal(const std::string& envelope);

  engine::Ref<CloudData> _cloudData;
  engine::Ref<CloudAvatarData> _cloudAvatarData;
  std::vector<IDataCloud*> _dataClouds;
  ICloudSave* _authClass = nullptr;
};

}  // namespace online
