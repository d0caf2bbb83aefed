#pragma once

#include "engine/core/Math.h"

namespace framework {

// Hard currency that was promised to the player and not paid yet. It is kept on the device, so that
// closing the game at a bad moment costs nothing.
class OwedRewards {
 public:
  static int Total();
  static void Promise(int amount);
  // Pays that much of what is owed, once; it stays owed while nobody can pay.
  static bool Pay(int amount, engine::Vec2 from = {});
};

}  // namespace framework
