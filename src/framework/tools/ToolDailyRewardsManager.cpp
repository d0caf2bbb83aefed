/*
 * Registers the tool's type; its Init only writes a log line, so repeating it is harmless.
 */
#include "framework/tools/ToolDailyRewardsManager.h"

#include "engine/platform/Log.h"

namespace framework {

ENGINE_TYPE(ToolDailyRewardsManager) {
  type.Base<TovraToolManager>();
}

void ToolDailyRewardsManager::Init() {
  engine::Log::Info("Init From Daily Reward Manager");
}

}  // namespace framework
