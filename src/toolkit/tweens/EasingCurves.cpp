/*
 * Works out eased values for the curves that data names by number. A few members have formulas
 * here, and the rest are turned into the engine's own eases by their position in the list. That
 * makes the order of List, of kFamilies and of the engine's enum part of the calculation.
 */
#include "toolkit/tweens/EasingCurves.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Math.h"
#include "engine/core/Type.h"
#include "engine/motion/Ease.h"

namespace toolkit {

using engine::Ease;
using List = EasingCurves::List;

ENGINE_ENUM(List, Linear, Quadratic, Clerp, Spring, EaseInQuad, EaseOutQuad, EaseInOutQuad,
            EaseInCubic, EaseOutCubic, EaseInOutCubic, EaseInQuart, EaseOutQuart, EaseInOutQuart,
            EaseInQuint, EaseOutQuint, EaseInOutQuint, EaseInSine, EaseOutSine, EaseInOutSine,
            EaseInExpo, EaseOutExpo, EaseInOutExpo, EaseInCirc, EaseOutCirc, EaseInOutCirc,
            EaseInBounce, EaseOutBounce, EaseInOutBounce, EaseInBack, EaseOutBack, EaseInOutBack,
            EaseInElastic, EaseOutElastic, EaseInOutElastic);

namespace {

// The engine's "in" form of each family, from EaseInQuad on.
constexpr Ease kFamilies[] = {Ease::InQuad, Ease::InCubic,  Ease::InQuart, Ease::InQuint,
                              Ease::InSine, Ease::InExpo,   Ease::InCirc,  Ease::InBounce,
                              Ease::InBack, Ease::InElastic};
constexpr float kElasticPeriod = 0.3f;

float Spring(float t) {
  // Beyond 1 the power below would have a negative base and give no number.
  float s = std::clamp(t, 0.0f, 1.0f);
  float swing = std::sin(engine::kPi * s * (2.5f * s * s * s + 0.2f));
  // Starts at 0 and ends at 1 but overshoots between: at 0.5 it is already about 1.05.
  return (s + std::pow(1 - s, 2.2f) * swing) * (1 + 1.2f * (1 - s));
}

// A number cast to List can be outside it, and would then index past kFamilies.
bool IsMember(List ease) {
  return ease >= List::Linear && ease <= List::EaseInOutElastic;
}

}  // namespace

float EasingCurves::GetEaseValue(List ease, float value) {
  if (!IsMember(ease)) return 0;
  switch (ease) {
    case List::Linear:
      return std::clamp(value, 0.0f, 1.0f);
    case List::Quadratic:
      // 0 at both ends and 1 at 0.5; beyond them it turns negative, as with -3 at 1.5.
      return 4 * value * (1 - value);
    case List::Clerp:
      return value;
    case List::Spring:
      return Spring(value);
    case List::EaseInElastic:
    case List::EaseOutElastic:
    case List::EaseInOutElastic:
      // The ends are returned exactly, without going through the formula.
      if (value == 0 || value == 1) return value;
      break;
    default:
      break;
  }
  // Three members to a family: EaseOutCubic is 8, so the index is 4, giving family 1, InCubic, and
  // form 1, the one after it.
  int index = static_cast<int>(ease) - static_cast<int>(List::EaseInQuad);
  int form = static_cast<int>(kFamilies[index / 3]) + index % 3;
  return engine::EvaluateFormula(static_cast<Ease>(form), value, 0, kElasticPeriod);
}

EaseFunction EasingCurves::GetEaseFunc(List ease) {
  // The result is then an empty function, which throws when called, so callers have to test it.
  if (!IsMember(ease)) return {};
  return [ease](float value) { return GetEaseValue(ease, value); };
}

ENGINE_ENUM(EasingCurves::List, Linear, Quadratic, Clerp, Spring, EaseInQuad, EaseOutQuad,
            EaseInOutQuad, EaseInCubic, EaseOutCubic, EaseInOutCubic, EaseInQuart, EaseOutQuart,
            EaseInOutQuart, EaseInQuint, EaseOutQuint, EaseInOutQuint, EaseInSine, EaseOutSine,
            EaseInOutSine, EaseInExpo, EaseOutExpo, EaseInOutExpo, EaseInCirc, EaseOutCirc,
            EaseInOutCirc, EaseInBounce, EaseOutBounce, EaseInOutBounce, EaseInBack, EaseOutBack,
            EaseInOutBack, EaseInElastic, EaseOutElastic, EaseInOutElastic);

}  // namespace toolkit
