#pragma once

#include "engine/core/GameRun.h"

namespace engine {

// How far the game is on its way from the last fixed step to the next, 0..1. What moves in fixed
// steps is shown in between, for frames come at other times.
inline float StepFraction() {
  const Time& time = GameRun::Current().time;
  return time.inFixedStep
             ? 0
             : Clamp01(static_cast<float>((time.now - time.fixedNow) / time.fixedDelta));
}

}  // namespace engine
