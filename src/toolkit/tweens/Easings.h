#pragma once

#include "toolkit/tweens/EasingCurves.h"

namespace toolkit {

// The same eases, named by a family and a mode.
struct Easings {
  enum class Type {
    Nothing = 0,
    Linear = 1 << 10,
    Quadratic = 1 << 11,
    Spring = 1 << 13,
    Quad = 1 << 14,
    Cubic = 1 << 15,
    Quart = 1 << 16,
    Quint = 1 << 17,
    Sine = 1 << 18,
    Expo = 1 << 19,
    Circ = 1 << 20,
    Bounce = 1 << 21,
    Back = 1 << 22,
    Elastic = 1 << 23,
    Everything = 16772096,
  };
  enum class Mode { Nothing = 0, Basic = 2, In = 4, Out = 8, InOut = 16, Everything = 30 };
  // A type's bit and a mode's.
  enum class All {
    Linear = 1026,
    Quadratic = 2050,
    Spring = 8194,
    EaseInQuad = 16388,
    EaseOutQuad = 16392,
    EaseInOutQuad = 16400,
    EaseInCubic = 32772,
    EaseOutCubic = 32776,
    EaseInOutCubic = 32784,
    EaseInQuart = 65540,
    EaseOutQuart = 65544,
    EaseInOutQuart = 65552,
    EaseInQuint = 131076,
    EaseOutQuint = 131080,
    EaseInOutQuint = 131088,
    EaseInSine = 262148,
    EaseOutSine = 262152,
    EaseInOutSine = 262160,
    EaseInExpo = 524292,
    EaseOutExpo = 524296,
    EaseInOutExpo = 524304,
    EaseInCirc = 1048580,
    EaseOutCirc = 1048584,
    EaseInOutCirc = 1048592,
    EaseInBounce = 2097156,
    EaseOutBounce = 2097160,
    EaseInOutBounce = 2097168,
    EaseInBack = 4194308,
    EaseOutBack = 4194312,
    EaseInOutBack = 4194320,
    EaseInElastic = 8388612,
    EaseOutElastic = 8388616,
    EaseInOutElastic = 8388624,
  };

  // -1 when the two together are no ease.
  static float GetValue(Mode mode, Type type, float time);
  static float GetValue(All ease, float time);
  // None for a value that is no member.
  static EaseFunction GetFunction(All ease);
};

}  // namespace toolkit
