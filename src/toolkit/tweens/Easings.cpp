/*
 * Turns an ease, given as one value or as a mode and a type, into its entry in
 * `EasingCurves::List`, which yields the value or the function. Bits that name no ease give -1 as
 * a value and an empty function.
 */
#include "toolkit/tweens/Easings.h"

#include <bit>
#include <optional>

namespace toolkit {

using List = EasingCurves::List;

static std::optional<List> CurveOf(Easings::All ease) {
  // These three carry the `Basic` bit, whose form below would be -1, so they are matched first.
  if (ease == Easings::All::Linear) return List::Linear;
  if (ease == Easings::All::Quadratic) return List::Quadratic;
  if (ease == Easings::All::Spring) return List::Spring;
  auto bits = static_cast<unsigned>(ease);
  unsigned mode = bits & static_cast<unsigned>(Easings::Mode::Everything);
  unsigned type = bits - mode;
  if (!std::has_single_bit(type) || !std::has_single_bit(mode)) return std::nullopt;
  // Both tables list the families in the order of their bits, each with its three modes.
  int family = std::countr_zero(type) - std::countr_zero(unsigned(Easings::Type::Quad));
  int form = std::countr_zero(mode) - std::countr_zero(unsigned(Easings::Mode::In));
  if (family < 0 || family > 9 || form < 0) return std::nullopt;
  // EaseOutCubic is 32768 + 8: family 15 - 14 = 1, form 3 - 2 = 1, so it lies 3 * 1 + 1 = 4 places
  // after EaseInQuad.
  return static_cast<List>(static_cast<int>(List::EaseInQuad) + 3 * family + form);
}

float Easings::GetValue(Mode mode, Type type, float time) {
  return GetValue(static_cast<All>(static_cast<int>(mode) | static_cast<int>(type)), time);
}

float Easings::GetValue(All ease, float time) {
  std::optional<List> curve = CurveOf(ease);
  return curve ? EasingCurves::GetEaseValue(*curve, time) : -1;
}

EaseFunction Easings::GetFunction(All ease) {
  std::optional<List> curve = CurveOf(ease);
  return curve ? EasingCurves::GetEaseFunc(*curve) : EaseFunction();
}

}  // namespace toolkit
