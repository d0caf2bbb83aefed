// Until the cloud saves are there.
#include "online/cloud/CloudManager.h"

namespace online {

void CloudManager::AfterUserRemoved() {
  canUpload = false;
}
void CloudManager::OnEnable() {}
void CloudManager::OnDisable() {}
void CloudManager::OnPause(bool) {}

ENGINE_TYPE(CloudManager) {
  type.Base<engine::Component>();
}

}  // namespace online
