#pragma once

#include "engine/core/GameRun.h"

namespace framework {

// What opens by itself though the player neither earned nor asked for it: an ad for another game,
// the map, an offer. One of them may come at each start of the game; the others wait for a later
// one. Whoever opens it sets this.
inline bool& HadInvitation() {
  struct ThisStart {
    bool hadOne = false;
  };
  return engine::State<ThisStart>().hadOne;
}

}  // namespace framework
