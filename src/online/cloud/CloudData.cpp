/*
 * Builds the record of the save that goes to the cloud and judges whether one that came back may
 * be replaced. An upload stamps the save with a new date and remembers the date it replaces;
 * CompareSaves later uses both to tell an earlier state of this save from a foreign one.
 * CloudManager calls these methods and moves the text, while the events subscribed to here refresh
 * the local items.
 */
#include "online/cloud/CloudData.h"

#include <algorithm>

#include "engine/app/Platform.h"
#include "engine/platform/Log.h"
#include "engine/platform/TextForm.h"
#include "framework/save/SaveManager.h"
#include "framework/time/NTimeManager.h"
#include "online/FirebaseManager.h"
#include "online/cloud/CloudAvatarData.h"
#include "online/cloud/CloudManager.h"
#include "online/cloud/LocalData.h"

namespace online {

using engine::Log::Error;
using engine::Log::Info;
using framework::SaveManager;

ENGINE_TYPE(CloudData) {
  type.Base<engine::Component>();
}

namespace {
void ReloadItems() {
  LocalData::Instance()->ReloadData();
  CloudAvatarData::Instance()->GetAvatar();
}
// The date of the cloud save that the last upload set out to replace; empty when that save was no
// ancestor of this one.
constexpr const char* kReplacedDate = "System:ReplacedDate";
}  // namespace

void CloudData::OnEnable() {
  Initialize();
  FirebaseManager::AuthOnSignOut().Add(WhileEnabled(this), &CloudData::OnSignOut);
  CloudManager::OnUploadSuccess().Add(WhileEnabled(this), &CloudData::OnUploadSucess);
  CloudManager::OnDownloadCloudInfo().Add(WhileEnabled(this), &CloudData::OnDownloadCloudInfo);
}

void CloudData::Initialize() {
  CloudManager::Instance()->Register(this);
}

// The order matters: the replaced date is settled from the old `date` before the new one is set,
// and all variables are written before the backup, so that it contains them. With cloud and device
// both at 100, an upload at 200 stores 100 as replaced and 200 as the save's date.
std::string CloudData::UploadLocalDataToCloud() {
  Info(" - UploadLocalDataToCloud");
  LocalData::Instance()->ReloadData();
  cloudDatas = LocalData::Instance()->localDatas;
  if (saveGUID.empty()) saveGUID = framework::Guid::Generate().ToText();
  if (cloudID.empty()) {
    const auto& user = CloudManager::Instance()->currentUser;
    cloudID = user ? user->uid : "";
    SaveManager::SetPersistentVariable("System:CloudID", cloudID);
  }
  // A save that this one didn't grow from must not be recorded as its ancestor.
  if (!HasGrownFromCloud()) date.clear();
  SaveManager::SetPersistentVariable(kReplacedDate, date);
  engine::DateTime now = framework::NTimeManager::CurrentTime();
  date = engine::ToText(now.Ticks());
  Info(" - UploadLocalDataToCloud, SaveDate: {}", date);
  SaveManager::SetPersistentVariable("System:SaveDate", now);
  SaveManager::SetPersistentVariable("System:Hash", saveGUID);
  return saveManagerData = SaveManager::MakeWholeBackup();
}

// True when the cloud's date is that of this device's save, or the one its last upload was to
// replace. An empty date has to be refused first, since it would match an emptied replaced date.
bool CloudData::HasGrownFromCloud() const {
  if (date.empty()) return false;
  framework::VariableBase* stored = CloudManager::SaveDate();
  return (stored && date == engine::ToText(stored->GetValue<engine::DateTime>().Ticks())) ||
         date == SaveManager::GetPersistentVariable<std::string>(kReplacedDate);
}

// Gives `Local` or `User`. Equal dates or a known ancestor settle it; otherwise the values decide,
// and the newer date is only logged. With the device at 300 and the cloud at 200, a replaced date
// of 200 gives `Local`; with none, differing values give `User`.
CloudData::Comparison CloudData::CompareSaves() {
  Info(" - CompareSaves");
  ReloadItems();
  const auto& local = LocalData::Instance()->localDatas;
  bool agree = true;
  // Items are compared by position, and a missing one counts as empty, so a longer list still
  // agrees if its extra values are empty.
  for (size_t i = 0; i < std::max(local.size(), cloudDatas.size()); ++i) {
    std::string ours = i < local.size() ? local[i].value : "";
    std::string theirs = i < cloudDatas.size() ? cloudDatas[i].value : "";
    agree = agree && ours == theirs;
  }

  auto cloud = engine::ParseInt64(date);
  if (!cloud) Info("Error parsing date: ({})", date);
  int64_t cloudTicks = cloud.value_or(0);
  // Without a stored date the two count as equal, which ends in `Local` below.
  int64_t localTicks = cloudTicks;
  if (framework::VariableBase* variable = CloudManager::SaveDate()) {
    localTicks = variable->GetValue<engine::DateTime>().Ticks();
  }
  Info("lastSaveDateString: {}", localTicks);
  Info("dateProp: {}", cloudTicks);
  if (cloudTicks == localTicks) {
    Info("date cloud mayor : {} == {}", cloudTicks, localTicks);
    return Comparison::Local;
  }
  // An upload began and never arrived: the cloud still holds what this save has grown from.
  if (HasGrownFromCloud()) {
    Info("date cloud mayor : {} was to be replaced", cloudTicks);
    return Comparison::Local;
  }
  if (cloudTicks > localTicks) {
    Info("date cloud mayor : {} > {}", cloudTicks, localTicks);
  } else {
    Info("date cloud minor : {} < {}", cloudTicks, localTicks);
  }
  return agree ? Comparison::Local : Comparison::User;
}

// The stored sign-in provider lies in the same preferences and goes too. The items are reloaded
// last, so that they show the new collection.
void CloudData::ResetData() {
  Info(" - ResetData");
  engine::Platform::Current().preferences.DeleteAll();
  SaveManager::RestartCollection();
  ReloadItems();
}

void CloudData::Forget() {
  // Resets just the CloudSave part; the component itself stays registered and subscribed.
  static_cast<CloudSave&>(*this) = {};
}

void CloudData::OnSignOut() {
  Info(" - OnSignOut");
  CloudManager::Instance()->areDifferentAccounts = false;
  Forget();
  ReloadItems();
}

void CloudData::OnUploadSucess() {
  Info(" - OnUploadSucess");
  ReloadItems();
}

void CloudData::OnDownloadCloudInfo() {
  Info(" - OnDownloadCloudInfo");
}

std::string CloudData::ToJson() const {
  return engine::json::ToFields<CloudSave>(*this);
}

std::pair<std::string, std::string> CloudData::Serialize() const {
  return {Type().name, ToJson()};
}

void CloudData::Deserialize(const std::string& json) {
  OverwriteWith(static_cast<CloudSave&>(*this), json);
}

// Also writes each item to the log, so calling it has an effect beyond the text.
std::string CloudData::ToString() const {
  for (size_t i = 0; i < cloudDatas.size(); ++i) {
    Error("cloudData {0}: {1}", i, cloudDatas[i].ToString());
  }
  return "date: " + date + ", saveGUID: " + saveGUID + ", cloudID: " + cloudID;
}

void CloudData::NewToString() const {
  Error(ToString());
}

}  // namespace online
