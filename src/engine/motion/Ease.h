#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

namespace engine {

// How a value gets from 0 to 1. `Unset` is the game's default.
enum class Ease : uint8_t {
  Unset,
  Linear,
  InSine,
  OutSine,
  InOutSine,
  InQuad,
  OutQuad,
  InOutQuad,
  InCubic,
  OutCubic,
  InOutCubic,
  InQuart,
  OutQuart,
  InOutQuart,
  InQuint,
  OutQuint,
  InOutQuint,
  InExpo,
  OutExpo,
  InOutExpo,
  InCirc,
  OutCirc,
  InOutCirc,
  InBack,
  OutBack,
  InOutBack,
  InElastic,
  OutElastic,
  InOutElastic,
  InBounce,
  OutBounce,
  InOutBounce,
};
constexpr Ease kDefaultEase = Ease::OutQuad;

// Exactly 0 at 0 and 1 at 1. `amplitude` is how far Back and Elastic overshoot, `period` the length
// of Elastic's waves; 0 takes the usual values.
float Evaluate(Ease ease, float t, float amplitude = 0, float period = 0);
// The bare formula: it goes on beyond 0 and 1, and may miss them by a little.
float EvaluateFormula(Ease ease, float t, float amplitude = 0, float period = 0);

// By the member's name; case and blanks don't count, and a leading "ease" may stand for sine:
// "out back", "ease in out".
std::optional<Ease> ParseEase(std::string_view text);

}  // namespace engine
