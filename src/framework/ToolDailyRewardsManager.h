/*
 * Declares a tool manager that brings its own `Init` step.
 */
#pragma once

#include "framework/TovraToolManager.h"

namespace framework {

class ToolDailyRewardsManager final : public TovraToolManager {
 public:
  void Init() override;
};

}  // namespace framework
