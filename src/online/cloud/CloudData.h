#pragma once

#include <string>

#include "engine/core/Component.h"
#include "online/cloud/CloudRecords.h"

namespace online {

// The whole save on its way to the cloud, or as it came from there.
class CloudData : public engine::Component, public CloudSave, public IDataCloud {
 public:
  enum class Comparison { Nothing, Local, Cloud, User, CloudId };

  // Takes up the progress of this very moment; gives its text.
  std::string UploadLocalDataToCloud();
  // `User` when only the player can tell which one to keep.
  Comparison CompareSaves();
  // Wipes the device's preferences, and with them the save.
  void ResetData();
  // What came from another account must not go on to the next.
  void Forget();

  std::string ToJson() const;
  virtual std::string ToString() const;
  void NewToString() const;

  void Initialize() override;
  std::pair<std::string, std::string> Serialize() const override;
  void Deserialize(const std::string& json) override;

  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(CloudData);
  // The save that came from the cloud is an earlier state of this device's.
  bool HasGrownFromCloud() const;
  void OnSignOut();
  void OnUploadSucess();
  void OnDownloadCloudInfo();
};

}  // namespace online
