/*
 * Draws pseudo-random numbers from the current run's single state, so each draw shifts all later
 * ones.
 */
#include "engine/core/Random.h"

#include "engine/core/GameRun.h"

namespace engine {

uint64_t Random::Next() {
  // The state only steps by a constant; the mixing below works on a copy.
  _state += 0x9E3779B97F4A7C15ull;
  uint64_t z = _state;
  z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9ull;
  z = (z ^ (z >> 27)) * 0x94D049BB133111EBull;
  return z ^ (z >> 31);
}

float Random::Value() {
  // Up to 2^24 a `float` holds whole numbers exactly, so the top step divides to exactly 1.
  constexpr uint64_t kSteps = (1u << 24) - 1;
  return static_cast<float>(GameRun::Current().random.Next() % (kSteps + 1)) /
         static_cast<float>(kSteps);
}

float Random::Range(float min, float max) {
  return min + (max - min) * Value();
}

int Random::Range(int min, int max) {
  if (max == min) return min;
  // In 64 bits the widest `int` span can't overflow. `Range(5, 2)` has span 3 and gives 5, 4 or 3.
  uint64_t span = static_cast<uint64_t>(std::abs(static_cast<int64_t>(max) - min));
  auto offset = static_cast<int64_t>(GameRun::Current().random.Next() % span);
  return static_cast<int>(min + (max > min ? offset : -offset));
}

}  // namespace engine
