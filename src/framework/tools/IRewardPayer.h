#pragma once

#include "engine/core/Math.h"

namespace framework {

// Pays what the framework's pop-ups promise; a component of the game's economy. Found in the scene.
class IRewardPayer {
 public:
  virtual ~IRewardPayer() = default;
  // Lets it fly to its counter from that place of the interface.
  virtual void PayHardCurrency(int amount, engine::Vec2 from) = 0;
};

}  // namespace framework
