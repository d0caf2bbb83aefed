/*
 * Describes the fields of the cloud records so that the JSON code can read and write them, and
 * adds the small lookups and conversions that go with them. A CloudDictionary leaves through
 * ToJson and comes back through FromJson, after which Find picks out one part's entry by its key.
 */
#include "online/cloud/CloudRecords.h"

#include <algorithm>

#include "engine/core/Json.h"
#include "engine/platform/TextForm.h"
#include "framework/save/SaveManager.h"

namespace online {

ENGINE_TYPE(CloudKeyValue) {
  ENGINE_FIELDS(Key, Value);
}
ENGINE_TYPE(CloudDictionary) {
  ENGINE_FIELDS(keyValueList);
}
ENGINE_TYPE(CloudItemsData) {
  ENGINE_FIELDS(itemGUID, value, icon, lexoraID);
}
ENGINE_TYPE(CloudAvatarItemData) {
  ENGINE_FIELDS(itemGUID, value);
}

ENGINE_TYPE(CloudSave) {
  ENGINE_FIELDS(saveManagerData, date, saveGUID, cloudID, cloudDatas);
}
ENGINE_TYPE(CloudAvatar) {
  ENGINE_FIELDS(avatarDatas);
}

const std::string* CloudDictionary::Find(std::string_view key) const {
  // With duplicate keys the first entry wins. The pointer leads into keyValueList, so it holds
  // only until that list changes.
  auto it = std::ranges::find(keyValueList, key, &CloudKeyValue::Key);
  return it == keyValueList.end() ? nullptr : &it->Value;
}

std::string CloudDictionary::ToJson() const {
  return engine::json::ToFields(*this);
}

CloudDictionary CloudDictionary::FromJson(std::string_view json) {
  // A text that yields no value becomes an empty dictionary, in which Find returns null.
  return engine::json::FromFields<CloudDictionary>(json).value_or(CloudDictionary());
}

std::string CloudItemsData::ToString() const {
  return engine::Format("{0}: {1}, {2}: {3}, {4}: {5}, {6}: {7}", "itemGUID", itemGUID, "value",
                        value, "icon", icon ? icon->Name() : std::string(), "lexoraID", lexoraID);
}

std::string CloudAvatarItemData::ToString() const {
  return "itemGUID: " + itemGUID + ", value: " + value;
}

std::string ValueInSave(const std::string& itemGUID) {
  auto* variable = framework::SaveManager::GetPersistentVariableBase(itemGUID);
  return variable ? variable->Value() : std::string();
}

}  // namespace online
