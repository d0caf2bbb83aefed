#pragma once

#include "engine/core/Math.h"

namespace framework {

// Hard currency that was promised to the player and not paid yet. The save holds it beside the
// balance: whatever moment ends the game, it is either still owed or paid.
class OwedRewards {
 public:
  static int Total();
  static void Promise(int amount);
  // Pays that much of what is owed, once; it stays owed while nobody can pay.
  static bool Pay(int amount, engine::Vec2 from = {});
};

}  // namespace framework
