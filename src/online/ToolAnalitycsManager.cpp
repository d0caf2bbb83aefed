/*
 * Describes the manager to the engine, with its analytics component reference as a field.
 */
#include "online/ToolAnalitycsManager.h"

namespace online {

ENGINE_TYPE(ToolAnalitycsManager) {
  type.Base<framework::TovraToolManager>();
  type.Field("firAnalytics", &ToolAnalitycsManager::_firAnalytics);
}

}  // namespace online
