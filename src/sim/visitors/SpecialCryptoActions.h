#pragma once

#include "sim/visitors/SpecialGuestActions.h"

namespace sim {

// Wanders before the rooms; each tap pays a minute of tips. At last it offers to double them.
class SpecialCryptoActions final : public SpecialGuestActions {
 public:
  double CollectedAmount() const { return _collectedAmount; }

 private:
  ENGINE_DESCRIBED(SpecialCryptoActions);
  void Initialize() override;
  void OnHitReceived() override;
  engine::Routine Wander();

  double _collectedAmount = 0;
  float _rewardMultiplier = 1;
};

}  // namespace sim
