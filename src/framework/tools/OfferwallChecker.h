#pragma once

#include "framework/tools/ToolAdsManager.h"

namespace framework {

// Shows what an offerwall paid, and pays it.
class OfferwallChecker final : public engine::Component {
 public:
  void OpenReward(ToolAdsManager::PayAction pay, int amount);

  void OnStart() override;
  void OnFrame() override;

 private:
  int _owedBefore = 0;
};

}  // namespace framework
