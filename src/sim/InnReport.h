#pragma once

#include "engine/core/Component.h"

namespace sim {

// Tells the report of a played session how the inn fares.
class InnReport final : public engine::Component {
 public:
  void OnCreate() override;
  void OnStart() override;

 private:
  // Coins that came in and went out in this session.
  void OnCoins(double balance);
  double _coins = -1, _earned = 0, _spent = 0;
};

}  // namespace sim
