/*
 * Keeps the avatar's items in step with the save and turns them into a part of the cloud envelope.
 * Enabling registers it with CloudManager and then fills each item's value by its GUID. A download
 * overwrites the items until GetAvatar reads the save again.
 */
#include "online/cloud/CloudAvatarData.h"

#include "engine/core/Json.h"
#include "engine/platform/TextForm.h"
#include "online/cloud/CloudManager.h"

namespace online {

ENGINE_TYPE(CloudAvatarData) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(avatarDatas);
}

void CloudAvatarData::OnEnable() {
  Initialize();
  GetAvatar();
}

void CloudAvatarData::OnDisable() {
  // While the run is ending the save is no longer read.
  if (!engine::GameRun::Current().IsEnding()) GetAvatar();
}

void CloudAvatarData::Initialize() {
  CloudManager::Instance()->Register(this);
}

void CloudAvatarData::GetAvatar() {
  for (CloudAvatarItemData& item : avatarDatas) item.value = ValueInSave(item.itemGUID);
}

std::string CloudAvatarData::ToJson() const {
  return engine::json::ToFields<CloudAvatar>(*this);
}

// The type's name is the key under which CloudManager finds this part again, so renaming the class
// would orphan stored saves.
std::pair<std::string, std::string> CloudAvatarData::Serialize() const {
  return {Type().name, ToJson()};
}

void CloudAvatarData::Deserialize(const std::string& json) {
  OverwriteWith(static_cast<CloudAvatar&>(*this), json);
}

std::string CloudAvatarData::GetAvatars() const {
  std::string text;
  for (size_t i = 0; i < avatarDatas.size(); ++i) {
    std::string item = avatarDatas[i].ToString();
    text += engine::Format("{0}[{1}] ", item, static_cast<int>(i)) + item;
  }
  return text;
}

std::string CloudAvatarData::ToString() const {
  return Name() + " (" + Type().name + "), avatarDatas: " + GetAvatars();
}

}  // namespace online
