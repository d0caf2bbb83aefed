#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "online/Singleton.h"
#include "online/accounts/ICloudSave.h"
#include "online/accounts/User.h"

namespace framework {
class VariableBase;
}

namespace online {

class CloudAvatarData;
class CloudData;
class IDataCloud;

// Moves the saved game between the device and the account that is signed in, and asks the player
// when the two disagree. Never uploads on its own, and never over a save that it hasn't compared.
class CloudManager : public Singleton<CloudManager> {
 public:
  // None while nobody is signed in.
  std::optional<User> currentUser;
  bool canUpload = false;
  // The downloaded save was compared since the game came back or the account changed.
  bool saveChecked = false;
  // The account differs from the one that this device's save last went to.
  bool areDifferentAccounts = false;

  CloudData* Data() const { return _cloudData; }
  CloudAvatarData* AvatarData() const { return _cloudAvatarData; }
  void Register(IDataCloud* part);
  static framework::VariableBase* SaveDate();

  // Chosen by how the player signed in; none for one whose account keeps no saves.
  ICloudSave* AuthClass();
  void SetAuthClass(ICloudSave* backend) { _authClass = backend; }

  void DownloadDataFromCloud();
  // Compares what was downloaded with the save.
  void CheckSave();
  // At once, whatever lies there.
  void UploadDataToCloud();
  // The player's wish: denied while they haven't chosen between two saves. Looks first whether
  // another device has stored one meanwhile.
  void UploadLocalSave();
  // The same if there is a network at all.
  void WriteData();
  // The two ways out of a conflict. The cloud's save takes the place of this device's, and the game
  // begins anew; false, with nothing changed, when it is no sound save.
  bool KeepCloudData();
  void KeepLocalData();
  void DeleteUser();
  void AfterUserRemoved();
  void OnLoginSuccess();

  static engine::Event<>& OnUploadSuccess();
  static engine::Event<>& OnUploadFailed();
  static engine::Event<>& OnUploadDenied();
  static engine::Event<>& OnDownloadCloudInfo();
  static engine::Event<>& OnDownloadSuccess();
  // Also when nothing is stored yet.
  static engine::Event<>& OnDownloadFailed();
  static engine::Event<>& OnCloudManagerSignIn();
  static engine::Event<CloudData*>& OnConflictResolver();
  static engine::Event<>& OnDeleteSuccess();
  static engine::Event<>& OnDeleteFailed();

  void OnEnable() override;
  void OnPause(bool paused) override;

 private:
  ENGINE_DESCRIBED(CloudManager);
  enum class Found { Save, Nothing, NoAnswer };

  void SetAuthClass();
  // False when there is nobody to ask.
  bool Fetch(std::function<void(Found)> then);
  // `then` is called unless the account has changed by then.
  std::function<void()> InThisSession(std::function<void()> then);
  bool Check();
  bool SetDownloadedDataToLocal(const std::string& envelope);
  void OnSignOut();
  void ForgetAccount();
  void OnSaveDateChanged();

  engine::Ref<CloudData> _cloudData;
  engine::Ref<CloudAvatarData> _cloudAvatarData;
  std::vector<IDataCloud*> _dataClouds;
  ICloudSave* _authClass = nullptr;
  std::string _account;     // the id of who is signed in
  int _session = 0;         // counts the accounts
  std::string _inCloud;     // what lies there as far as is known
  bool _isSettled = false;  // it may be replaced: nobody needs to choose, or the player has
};

}  // namespace online
