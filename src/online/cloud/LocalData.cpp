/*
 * Copies the save's current values into the tracked items by their itemGUID, also on disabling
 * unless the run is ending.
 */
#include "online/cloud/LocalData.h"

namespace online {

ENGINE_TYPE(LocalData) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(localDatas);
}

void LocalData::ReloadData() {
  for (CloudItemsData& item : localDatas) item.value = ValueInSave(item.itemGUID);
}

void LocalData::OnDisable() {
  if (!engine::GameRun::Current().IsEnding()) ReloadData();
}

}  // namespace online
