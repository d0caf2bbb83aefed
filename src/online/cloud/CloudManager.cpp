/*
 * Moves the save between this device and the account's backend, and guards against one overwriting
 * the other unasked. A download fills the registered parts, and Check compares them with the
 * device's save and sets `canUpload`, or raises the conflict event for the player to choose.
 * UploadLocalSave fetches and checks again before it sends, so a save that another device stored
 * meanwhile is noticed. Each change of account raises `_session`, which makes answers to earlier
 * requests void.
 */
#include "online/cloud/CloudManager.h"

#include <algorithm>

#include "engine/app/Platform.h"
#include "engine/platform/Log.h"
#include "framework/save/SaveManager.h"
#include "online/CloudUtils.h"
#include "online/FirebaseManager.h"
#include "online/accounts/TovraAuthenticationManager.h"
#include "online/cloud/CloudAvatarData.h"
#include "online/cloud/CloudData.h"
#include "online/cloud/LocalData.h"

namespace online {

using engine::Log::Error;
using engine::Log::Info;
using framework::SaveManager;
namespace provider = services::provider;

ENGINE_TYPE(CloudManager) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_cloudData, _cloudAvatarData);
}

namespace {

constexpr const char* kProviderKey = "AuthProvider";

// Held apart from the component, so the static accessors work without an instance. The conflict
// event carries the CloudData that holds the cloud's side.
struct Notices {
  engine::Event<> uploadSuccess, uploadFailed, uploadDenied;
  engine::Event<> downloadCloudInfo, downloadSuccess, downloadFailed;
  engine::Event<> signIn, deleteSuccess, deleteFailed;
  engine::Event<CloudData*> conflictResolver;
};
Notices& All() {
  return engine::State<Notices>();
}

engine::Preferences& Preferences() {
  return engine::Platform::Current().preferences;
}

}  // namespace

engine::Event<>& CloudManager::OnUploadSuccess() {
  return All().uploadSuccess;
}
engine::Event<>& CloudManager::OnUploadFailed() {
  return All().uploadFailed;
}
engine::Event<>& CloudManager::OnUploadDenied() {
  return All().uploadDenied;
}
engine::Event<>& CloudManager::OnDownloadCloudInfo() {
  return All().downloadCloudInfo;
}
engine::Event<>& CloudManager::OnDownloadSuccess() {
  return All().downloadSuccess;
}
engine::Event<>& CloudManager::OnDownloadFailed() {
  return All().downloadFailed;
}
engine::Event<>& CloudManager::OnCloudManagerSignIn() {
  return All().signIn;
}
engine::Event<CloudData*>& CloudManager::OnConflictResolver() {
  return All().conflictResolver;
}
engine::Event<>& CloudManager::OnDeleteSuccess() {
  return All().deleteSuccess;
}
engine::Event<>& CloudManager::OnDeleteFailed() {
  return All().deleteFailed;
}

// May be null when the save has no such variable, so callers test it.
framework::VariableBase* CloudManager::SaveDate() {
  return SaveManager::GetPersistentVariableBase("System:SaveDate");
}

// --- Accounts ------------------------------------------------------------------------------------

void CloudManager::OnEnable() {
  FirebaseManager* firebase = FirebaseManager::Instance();
  firebase->OnLoginSuccess.Add(WhileEnabled(this), &CloudManager::OnLoginSuccess);
  FirebaseManager::AuthOnSignOut().Add(WhileEnabled(this), &CloudManager::OnSignOut);
  if (auto* date = SaveDate()) {
    date->ChangeVariableEvent.Add(WhileEnabled(this), &CloudManager::OnSaveDateChanged);
  }
  if (!FirebaseManager::IsEnabled()) return Owner()->SetActive(false);
  // A sign-in that was waiting is started after the subscriptions above, so that its success
  // reaches OnLoginSuccess.
  if (FirebaseManager::waitingCloud()) firebase->CallSignInCloud();
}

void CloudManager::OnPause(bool paused) {
  // Another device may have stored a save during the pause, so the next Check has to compare
  // again.
  if (!paused) saveChecked = false;
}

void CloudManager::OnSaveDateChanged() {
  Info("*** +++ SaveDate has changed +++ ***");
}

// Parts register each time they are enabled, so repeats are ignored. The pointers aren't owned.
void CloudManager::Register(IDataCloud* part) {
  if (std::ranges::find(_dataClouds, part) == _dataClouds.end()) _dataClouds.push_back(part);
}

void CloudManager::OnLoginSuccess() {
  auto user = FirebaseManager::firebaseUser();
  if (!user) return Error("Not Logged Yet");
  // A repeated login of the same account keeps the session and what is known of its save. For
  // another one ForgetAccount must come first, as it clears `_account`.
  if (user->id != _account) {
    ForgetAccount();
    _account = user->id;
  }
  for (const services::ProviderRecord& record : user->providers) {
    const std::string& id = record.providerId;
    if (id == "firebase") continue;
    // The first Google or password record is stored for SetAuthClass; other providers are logged
    // and leave the stored choice alone.
    if (id == provider::kGoogle || id == provider::kPassword) {
      return Preferences().SetText(kProviderKey, id);
    }
    Error("FirebaseManager.firebase User.ProviderId:  " + id);
  }
}

void CloudManager::OnSignOut() {
  ForgetAccount();
}

// Nothing of one account's save may reach another's.
void CloudManager::ForgetAccount() {
  // Requests still under way carry the old number, so InThisSession drops their answers.
  ++_session;
  _account.clear();
  _inCloud.clear();
  _isSettled = false;
  currentUser.reset();
  canUpload = saveChecked = false;
  if (_cloudData) _cloudData->Forget();
}

void CloudManager::SetAuthClass() {
  // A guest can't come back to their account, so a save there would be lost.
  auto user = FirebaseManager::firebaseUser();
  if (user && user->providers.empty()) {
    _authClass = nullptr;
    return;
  }
  // Read from the preferences that OnLoginSuccess wrote, so the choice outlasts a restart.
  std::string id = Preferences().GetText(kProviderKey);
  auto* accounts = TovraAuthenticationManager::Instance();
  if (id == provider::kGoogle) {
    _authClass = &accounts->GoogleAuthenticationManager();
  } else if (id == provider::kPassword) {
    _authClass = &accounts->EmailAuthenticationManager();
  } else if (id != provider::kApple) {
    Error(id + " is not a valid AuthProvider");
  }
}

// Chooses anew at each call, because the user or provider may have changed since the last one.
// Null means there is nowhere to store a save.
ICloudSave* CloudManager::AuthClass() {
  SetAuthClass();
  return _authClass;
}

void CloudManager::AfterUserRemoved() {
  Info("AfterUserRemoved");
  Preferences().Delete("CloudDeviceId");
  Info(Name() + " - User deleted successfully");
  // Keeps WriteData from storing a save again for the removed account.
  canUpload = false;
}

// --- Download ------------------------------------------------------------------------------------

std::function<void()> CloudManager::InThisSession(std::function<void()> then) {
  // Remembers the session at the time of asking. A request made in session 3 and answered in
  // session 4 doesn't reach `then`, so no event follows from it; if the manager is gone, nothing
  // happens at all.
  return [self = engine::Ref<CloudManager>(this), session = _session, then = std::move(then)] {
    if (!self) return;
    if (self->_session == session) return then();
    // The answer has brought the former account's record.
    self->currentUser.reset();
  };
}

// Empties `currentUser`, so that a record found there afterwards must come from this answer.
// Returns false, without ever calling `then`, when there is no backend; callers have to deal with
// that themselves.
bool CloudManager::Fetch(std::function<void(Found)> then) {
  ICloudSave* backend = AuthClass();
  if (!backend) return false;
  // Whether the answer brings a record tells "nothing is stored" from "nobody answers".
  std::optional<User> before = std::exchange(currentUser, std::nullopt);
  backend->DownloadData(
      InThisSession([this, then] { then(currentUser ? Found::Save : Found::NoAnswer); }),
      InThisSession([this, then, before] {
        // The backend reports an empty store as a failure, but still brings a record, with `raw`
        // empty. This must be tested before the former record is put back, which could look the
        // same.
        bool answered = currentUser && currentUser->raw.empty();
        if (!currentUser) currentUser = before;
        then(answered ? Found::Nothing : Found::NoAnswer);
      }));
  return true;
}

void CloudManager::DownloadDataFromCloud() {
  auto take = [this](Found found) {
    bool isSound = found == Found::Save && Check();
    (isSound ? OnDownloadSuccess() : OnDownloadFailed()).Invoke();
  };
  // Answers come in a later frame, so Check has the last word on this. If nothing is stored it
  // stays true, and a first upload can go ahead.
  if (Fetch(take)) canUpload = true;
}

void CloudManager::CheckSave() {
  Check();
}

// True means that the cloud's save could be read, not that the two agree; `canUpload` tells that.
// It gives true at once while `saveChecked` is set, even after a conflict, so a caller who needs a
// fresh verdict clears the flag first.
bool CloudManager::Check() {
  Info("CheckSave");
  auto savedId = SaveManager::GetPersistentVariable<std::string>("System:CloudID");
  if (saveChecked) {
    Info("Save: Equal");
    return true;
  }
  if (!currentUser || !SetDownloadedDataToLocal(currentUser->raw)) return false;
  if (savedId != currentUser->uid && !currentUser->uid.empty()) {
    Info(" - savedUID != currentUser.uid");
    areDifferentAccounts = true;
    OnDownloadCloudInfo().Invoke();
  }
  // The same text as last time, once settled, isn't compared again; this lets the player's choice
  // in KeepLocalData stand. If another device has stored something since, the text differs and the
  // comparison runs.
  bool isKnown = _isSettled && currentUser->raw == _inCloud;
  canUpload = isKnown || _cloudData->CompareSaves() != CloudData::Comparison::User;
  _inCloud = currentUser->raw;
  // A conflict leaves this false, so the same save is compared again until the player has chosen.
  _isSettled = canUpload;
  if (canUpload) {
    Info("CloudManager, Data match. CAN UPLOAD");
  } else {
    Error("CloudManager, Data does not match. Show Popup ERROR of SYNC");
    OnConflictResolver().Invoke(_cloudData);
  }
  saveChecked = true;
  OnCloudManagerSignIn().Invoke();
  return true;
}

// Only the parts change; the save stays as it is.
bool CloudManager::SetDownloadedDataToLocal(const std::string& envelope) {
  try {
    CloudDictionary stored = CloudDictionary::FromJson(envelope);
    for (IDataCloud* part : _dataClouds) {
      // Serialize is called for its key alone; the value comes from the envelope.
      std::string key = part->Serialize().first;
      const std::string* value = stored.Find(key);
      if (!value) {
        Error("The save in the cloud lacks its {}", key);
        return false;
      }
      part->Deserialize(*value);
    }
    // Check and KeepCloudData use `_cloudData` without a test once this has returned true.
    return _cloudData != nullptr;
  } catch (const engine::json::Error& e) {
    Error("The save in the cloud can't be read: {}", e.what());
    return false;
  }
}

bool CloudManager::KeepCloudData() {
  Info(" - KeepCloudData");
  // An upload that failed has left this device's save in the parts.
  if (!_inCloud.empty() && !SetDownloadedDataToLocal(_inCloud)) return false;
  // Replaces the device's save with the backup from the cloud. The parts are read again
  // afterwards, as they must show the new save.
  if (!SaveManager::BeginAnewWith(_cloudData->saveManagerData)) return false;
  canUpload = true;
  LocalData::Instance()->ReloadData();
  _cloudAvatarData->GetAvatar();
  return true;
}

// --- Upload --------------------------------------------------------------------------------------

void CloudManager::UploadDataToCloud() {
  Info(" - SaveDataInCloud");
  canUpload = true;
  _cloudData->UploadLocalDataToCloud();
  _cloudAvatarData->GetAvatar();
  CloudDictionary parts;
  for (const IDataCloud* part : _dataClouds) {
    auto [key, value] = part->Serialize();
    parts.keyValueList.push_back({std::move(key), std::move(value)});
  }
  std::string envelope = parts.ToJson();
  ICloudSave* backend = AuthClass();
  if (!backend) return OnUploadFailed().Invoke();
  // The envelope is remembered only once it has arrived. After a failure `_inCloud` still holds
  // the cloud's save, which KeepCloudData relies on.
  backend->UploadData(envelope, InThisSession([this, envelope] {
                        _inCloud = envelope;
                        _isSettled = true;
                        OnUploadSuccess().Invoke();
                      }),
                      InThisSession([] {
                        Error("Error Saving");
                        OnUploadFailed().Invoke();
                      }));
}

// Fetches first. No answer means failure, a stored save must pass Check, and an empty cloud goes
// straight to the upload.
void CloudManager::UploadLocalSave() {
  Info(" - UploadLocalSave, CanUpload: {}", canUpload);
  if (!canUpload) return OnUploadDenied().Invoke();
  auto upload = [this](Found found) {
    if (found == Found::NoAnswer) return OnUploadFailed().Invoke();
    if (found == Found::Save) {
      // Without this Check would return at once and the save just fetched would go unread.
      saveChecked = false;
      if (!Check()) return OnUploadFailed().Invoke();
      if (!canUpload) return;  // the player was asked
    }
    // Permission may have been withdrawn while the answer was awaited, for instance by
    // AfterUserRemoved.
    if (!canUpload) return OnUploadDenied().Invoke();
    UploadDataToCloud();
  };
  if (!Fetch(upload)) OnUploadFailed().Invoke();
}

// Settles the conflict for the cloud save the player was asked about. The upload still fetches, so
// a different one found there is compared afresh.
void CloudManager::KeepLocalData() {
  canUpload = true;
  _isSettled = true;
  UploadLocalSave();
}

void CloudManager::WriteData() {
  bool isOnline = CloudUtils::InternetAvailable();
  Info(" - WriteData");
  Info(" - CanUpload: {}, CloudUtils.InternetAvailable(): {}", canUpload, isOnline);
  // Does nothing, and raises no event, when uploading isn't allowed or there is no connection.
  if (canUpload && isOnline) UploadLocalSave();
}

void CloudManager::DeleteUser() {
  ICloudSave* backend = AuthClass();
  if (!backend) return OnDeleteFailed().Invoke();
  backend->DeleteData(InThisSession([this] {
                        // With nothing left in the cloud there is nothing to conflict with, so
                        // uploading is allowed again.
                        _inCloud.clear();
                        canUpload = true;
                        OnDeleteSuccess().Invoke();
                      }),
                      InThisSession([] { OnDeleteFailed().Invoke(); }));
}

}  // namespace online
