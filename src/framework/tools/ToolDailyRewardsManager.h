/*
 * Declares a tool that adds only an Init to TovraToolManager.
 */
#pragma once

#include "framework/tools/TovraToolManager.h"

namespace framework {

class ToolDailyRewardsManager final : public TovraToolManager {
 public:
  void Init() override;
};

}  // namespace framework
