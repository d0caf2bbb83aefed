#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/Json.h"
#include "engine/graphics/Sprite.h"

// What is stored in the cloud: a CloudDictionary as JSON, in which each IDataCloud has an entry.
// Installs of all versions read one another's, so names and order stay.
namespace online {

// A part of the saved game, on a component that registers itself with the CloudManager.
class IDataCloud {
 public:
  virtual ~IDataCloud() = default;
  virtual void Initialize() = 0;
  // Its type's name and its fields as JSON.
  virtual std::pair<std::string, std::string> Serialize() const = 0;
  // Fields that the text lacks keep their values. Throws engine::json::Error for a broken text.
  virtual void Deserialize(const std::string& json) = 0;
};

struct CloudKeyValue {
  std::string Key, Value;
};

struct CloudDictionary {
  std::vector<CloudKeyValue> keyValueList;

  // None for an unknown key.
  const std::string* Find(std::string_view key) const;
  std::string ToJson() const;
  // Throws engine::json::Error.
  static CloudDictionary FromJson(std::string_view json);
};

// A variable of the save by which the player tells one save from another.
struct CloudItemsData {
  std::string itemGUID;
  std::string value;  // "" for a variable that this game doesn't know
  engine::Ref<engine::Sprite> icon;
  std::string lexoraID;  // a text key

  std::string ToString() const;
};

struct CloudAvatarItemData {
  std::string itemGUID;
  std::string value;

  std::string ToString() const;
};

// What the parts store of themselves.
struct CloudSave {
  std::string saveManagerData;  // the whole progress, as a backup
  std::string date;             // when it was stored, in ticks of the game clock
  std::string saveGUID;
  std::string cloudID;  // the account that it first went to
  std::vector<CloudItemsData> cloudDatas;
};
struct CloudAvatar {
  std::vector<CloudAvatarItemData> avatarDatas;
};

// Fields that the text lacks keep their values; a broken text throws and changes nothing.
template <class T>
void OverwriteWith(T& record, const std::string& json) {
  T read = record;
  engine::json::Read(engine::json::Form::Fields, *engine::ValueTypeOf<T>(), &read, json);
  record = std::move(read);
}

// The text that the save holds for the variable.
std::string ValueInSave(const std::string& itemGUID);

}  // namespace online
