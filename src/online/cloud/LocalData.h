#pragma once

#include <vector>

#include "online/Singleton.h"
#include "online/cloud/CloudRecords.h"

namespace online {

// The tracked items as they stand in this device's save. A cloud save is compared by their order:
// add new ones at the end only.
class LocalData final : public Singleton<LocalData> {
 public:
  std::vector<CloudItemsData> localDatas;

  void ReloadData();

  void OnEnable() override { ReloadData(); }
  void OnDisable() override;

 private:
  ENGINE_DESCRIBED(LocalData);
};

}  // namespace online
