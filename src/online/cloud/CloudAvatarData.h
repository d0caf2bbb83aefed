#pragma once

#include <string>
#include <vector>

#include "online/Singleton.h"
#include "online/cloud/CloudRecords.h"

namespace online {

// What shows the player to others.
class CloudAvatarData : public Singleton<CloudAvatarData>, public CloudAvatar, public IDataCloud {
 public:
  // Takes the values from the save.
  void GetAvatar();
  void ClearData() { avatarDatas.clear(); }
  std::string ToJson() const;
  std::string GetAvatars() const;
  virtual std::string ToString() const;

  void Initialize() override;
  std::pair<std::string, std::string> Serialize() const override;
  void Deserialize(const std::string& json) override;

  void OnEnable() override;
  void OnDisable() override;

 private:
  ENGINE_DESCRIBED(CloudAvatarData);
};

}  // namespace online
