#include "online/ToolAnalitycsManager.h"

namespace online {

ENGINE_TYPE(ToolAnalitycsManager) {
  type.Base<TovraToolManager>();
  type.Field("firAnalytics", &ToolAnalitycsManager::_firAnalytics);
}

}  // namespace online
