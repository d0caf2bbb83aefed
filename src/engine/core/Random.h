#pragma once

#include <cstdint>

namespace engine {

// The game's one source of chance, seeded once for each run. Use `Random::Range`.
class Random {
 public:
  explicit Random(uint64_t seed) : _state(seed * 0x9E3779B97F4A7C15ull + 1) {}

  uint64_t Next();
  // 0..1, both ends included.
  static float Value();
  // Both ends included.
  static float Range(float min, float max);
  // `max` is excluded, unless it equals `min`.
  static int Range(int min, int max);

 private:
  uint64_t _state;
};

}  // namespace engine
