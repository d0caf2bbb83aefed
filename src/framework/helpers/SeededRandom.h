#pragma once

#include <array>
#include <cstdint>

namespace framework {

// Knuth's subtractive generator with 55 lags. What was drawn from a stored seed must be drawn again
// alike for ever, so no detail of it may change.
class SeededRandom {
 public:
  explicit SeededRandom(int32_t seed = 0);

  // 0..2147483646.
  int32_t Next();
  // 0..1, without 1.
  double Value() { return Next() * (1.0 / kMax); }
  // 0..max - 1; 0 for a `max` of 0.
  int32_t Next(int32_t max) { return static_cast<int32_t>(Value() * max); }

 private:
  static constexpr int32_t kMax = INT32_MAX;
  std::array<int32_t, 56> _lags{};
  int _next = 0;
  int _other = 21;
};

}  // namespace framework
