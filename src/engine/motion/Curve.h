#pragma once

#include <limits>
#include <vector>

#include "engine/core/Type.h"
#include "engine/motion/Ease.h"

namespace engine {

struct CurveKey {
  // A tangent that isn't given is chosen so that the curve is smooth and stays between its points.
  static constexpr float kSmooth = std::numeric_limits<float>::quiet_NaN();

  float time = 0;
  float value = 0;
  float inTangent = kSmooth;  // slopes before and after the key
  float outTangent = kSmooth;
};

// A smooth line through keys, in order of time. Authored as points `[[0, 0], [0.5, 1.2], [1, 1]]`,
// with tangents `[time, value, in, out]`, or by an ease's name, "out back".
class Curve {
 public:
  Curve() = default;
  explicit Curve(std::vector<CurveKey> keys);
  static Curve Of(Ease ease);

  // Holds the first and the last value outside of the keys; 0 without keys.
  float Evaluate(float time) const;

  const std::vector<CurveKey>& Keys() const { return _keys; }
  bool IsEmpty() const { return _keys.empty(); }
  float LastTime() const { return _keys.empty() ? 0 : _keys.back().time; }
  // Played backwards it is this curve: mirrored in time and in value.
  Curve Mirrored() const;

 private:
  ENGINE_DESCRIBED(Curve);
  void Prepare();

  std::vector<CurveKey> _keys;
};

}  // namespace engine
