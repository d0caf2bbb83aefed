/*
 * Computes easing values from a table with one row per family and three enum members per row.
 * EvaluateFormula finds the row and the variant by arithmetic on the enum's value, and Evaluate
 * wraps it to pin both ends. ParseEase goes the other way, from authored text to a member, by the
 * names registered here.
 */
#include "engine/motion/Ease.h"

#include <cctype>
#include <cmath>
#include <string>

#include "engine/core/Math.h"
#include "engine/core/Type.h"

namespace engine {

ENGINE_ENUM(Ease, Unset, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic,
            OutCubic, InOutCubic, InQuart, OutQuart, InOutQuart, InQuint, OutQuint, InOutQuint,
            InExpo, OutExpo, InOutExpo, InCirc, OutCirc, InOutCirc, InBack, OutBack, InOutBack,
            InElastic, OutElastic, InOutElastic, InBounce, OutBounce, InOutBounce);

namespace {

// Four parabolas that meet at height 1, where t is 1, 2 and 2.5 steps of 1/2.75. The added
// constants are the low points of the later arcs: 0.75, 0.9375 and 0.984375.
float OutBounce(float t) {
  constexpr float kArc = 7.5625f;
  constexpr float kStep = 2.75f;
  if (t < 1 / kStep) return kArc * t * t;
  if (t < 2 / kStep) return kArc * (t - 1.5f / kStep) * (t - 1.5f / kStep) + 0.75f;
  if (t < 2.5f / kStep) return kArc * (t - 2.25f / kStep) * (t - 2.25f / kStep) + 0.9375f;
  return kArc * (t - 2.625f / kStep) * (t - 2.625f / kStep) + 0.984375f;
}

float InElastic(float t, float amplitude, float period) {
  // The phase is chosen so that the wave is exactly 1 at t = 1. asin needs an argument of at most
  // 1, so amplitudes up to 1 take a quarter period instead and are then raised to 1. `period` must
  // not be 0.
  float phase = amplitude > 1 ? period / (2 * kPi) * std::asin(1 / amplitude) : period / 4;
  amplitude = std::max(amplitude, 1.0f);
  t -= 1;
  return -amplitude * std::exp2(10 * t) * std::sin((t - phase) * 2 * kPi / period);
}

// Each family is its "in" form; the others mirror it.
struct Family {
  float (*in)(float t, float amplitude, float period);
  float amplitude = 0, period = 0;
  float inOutAmplitude = 1, inOutPeriod = 1;  // factors of the "in out" form
};
// Rows follow the order of the enum: sine, quad, cubic, quart, quint, expo, circ, back, elastic,
// bounce. A family added or moved in one place must be added or moved in the other.
constexpr Family kFamilies[] = {
    {[](float t, float, float) { return 1 - std::cos(t * kPi / 2); }},
    {[](float t, float, float) { return t * t; }},
    {[](float t, float, float) { return t * t * t; }},
    {[](float t, float, float) { return t * t * t * t; }},
    {[](float t, float, float) { return t * t * t * t * t; }},
    {[](float t, float, float) { return std::exp2(10 * (t - 1)); }},
    {[](float t, float, float) { return 1 - std::sqrt(1 - t * t); }},
    {[](float t, float a, float) { return t * t * ((a + 1) * t - a); }, 1.70158f, 0, 1.525f},
    {InElastic, 1, 0.3f, 1, 1.5f},
    {[](float t, float, float) { return 1 - OutBounce(1 - t); }},
};

}  // namespace

// The formula can miss the ends: InExpo gives 2^-10, about 0.001, at t = 0. Pinning them lets a
// value start and land exactly.
float Evaluate(Ease ease, float t, float amplitude, float period) {
  if (t <= 0) return 0;
  if (t >= 1) return 1;
  return EvaluateFormula(ease, t, amplitude, period);
}

float EvaluateFormula(Ease ease, float t, float amplitude, float period) {
  if (ease == Ease::Unset) ease = kDefaultEase;
  if (ease == Ease::Linear) return t;
  // OutBack is 22 places after InSine: 22 / 3 = 7 picks the row of Back, and the remainder 1 the
  // "out" form.
  int index = static_cast<int>(ease) - static_cast<int>(Ease::InSine);
  const Family& family = kFamilies[index / 3];
  if (amplitude <= 0) amplitude = family.amplitude;
  // The "in out" factor applies to the usual period only; one passed in is used as it is. The
  // amplitude's factor further down applies to both.
  if (period <= 0) period = family.period * (index % 3 == 2 ? family.inOutPeriod : 1);
  switch (index % 3) {
    case 0:
      return family.in(t, amplitude, period);
    case 1:
      return 1 - family.in(1 - t, amplitude, period);
    default:
      amplitude *= family.inOutAmplitude;
      // Two half-size copies, the second turned around. InOutQuad gives 0.5 * 0.5 / 2 = 0.125 at
      // 0.25 and 0.875 at 0.75.
      return t < 0.5f ? family.in(2 * t, amplitude, period) / 2
                      : 1 - family.in(2 - 2 * t, amplitude, period) / 2;
  }
}

std::optional<Ease> ParseEase(std::string_view text) {
  auto plain = [](std::string_view from) {
    std::string to;
    for (char c : from) {
      if (c != ' ') to += static_cast<char>(std::tolower(static_cast<unsigned char>(c)));
    }
    return to;
  };
  std::string wanted = plain(text);
  // "ease in out" is "easeinout" by now and becomes "inoutsine". "ease" alone becomes "sine",
  // which matches no member.
  if (wanted.starts_with("ease")) wanted = wanted.substr(4) + "sine";
  for (const auto& [name, value] : types::FindEnum(typeid(Ease))->members) {
    if (plain(name) == wanted) return static_cast<Ease>(value);
  }
  return std::nullopt;
}

}  // namespace engine
