#pragma once

#include "monetisation/ToolAdsManager.h"

namespace monetisation {

// Shows what an offerwall paid, and pays it.
class OfferwallChecker final : public engine::Component {
 public:
  void OpenReward(ToolAdsManager::PayAction pay, int amount);

  void OnStart() override;
  void OnFrame() override;

 private:
  int _owedBefore = 0;
};

}  // namespace monetisation
