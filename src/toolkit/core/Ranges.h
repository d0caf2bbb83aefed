#pragma once

#include "engine/core/Random.h"

namespace toolkit {

struct FloatRange {
  float start = 0;
  float end = 0;

  float Lenght() const { return end - start; }
  bool InRange(float value) const { return start <= value && value <= end; }
  // Both ends included.
  float GetRandomValue() const { return engine::Random::Range(start, end); }
};

struct IntRange {
  int start = 0;
  int end = 0;

  int Lenght() const { return end - start; }
  // Both ends included, unlike the random pick.
  bool InRange(int value) const { return start <= value && value <= end; }
  // `end` is excluded, unless it equals `start`.
  int GetRandomValue() const { return engine::Random::Range(start, end); }
};

}  // namespace toolkit
