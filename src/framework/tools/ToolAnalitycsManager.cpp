/*
 * Registers the analytics tool's type with its base and one field.
 */
#include "framework/tools/ToolAnalitycsManager.h"

namespace framework {

ENGINE_TYPE(ToolAnalitycsManager) {
  type.Base<TovraToolManager>();
  type.Field("firAnalytics", &ToolAnalitycsManager::_firAnalytics);
}

}  // namespace framework
