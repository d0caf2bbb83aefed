#pragma once

#include "engine/core/GameRun.h"

namespace house_activities {

// What the player does in the house. Its screen keeps it up to date.
enum class HouseState { Idle, Editing, Photo };

inline HouseState& CurrentHouseState() {
  struct Shared {
    HouseState state = HouseState::Idle;
  };
  return engine::State<Shared>().state;
}

}  // namespace house_activities
