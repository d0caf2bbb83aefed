#pragma once

#include <functional>

namespace toolkit {

using EaseFunction = std::function<float(float)>;

// The eases that authored data names. They differ from the engine's: what is given beyond 0 and 1
// is carried on, and the exponential ones miss their ends by a thousandth.
struct EasingCurves {
  // The numbers are stored.
  enum class List {
    Linear,
    Quadratic,  // there and back
    Clerp,      // linear, also beyond the ends
    Spring,
    EaseInQuad,
    EaseOutQuad,
    EaseInOutQuad,
    EaseInCubic,
    EaseOutCubic,
    EaseInOutCubic,
    EaseInQuart,
    EaseOutQuart,
    EaseInOutQuart,
    EaseInQuint,
    EaseOutQuint,
    EaseInOutQuint,
    EaseInSine,
    EaseOutSine,
    EaseInOutSine,
    EaseInExpo,
    EaseOutExpo,
    EaseInOutExpo,
    EaseInCirc,
    EaseOutCirc,
    EaseInOutCirc,
    EaseInBounce,
    EaseOutBounce,
    EaseInOutBounce,
    EaseInBack,
    EaseOutBack,
    EaseInOutBack,
    EaseInElastic,
    EaseOutElastic,
    EaseInOutElastic,
  };

  // 0 for a value that is no member.
  static float GetEaseValue(List ease, float value);
  // None for a value that is no member.
  static EaseFunction GetEaseFunc(List ease);
};

}  // namespace toolkit
