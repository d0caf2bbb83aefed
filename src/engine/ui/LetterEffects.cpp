/*
 * Changes a letter's look according to a named tag, the letter's index and the time.
 * ApplyLetterEffect finds the tag in a constant table and calls its function, which keeps no
 * state, so equal input gives equal motion. Most effects add to or multiply what is already in the
 * look, so several tags can be applied in turn; a colour replaces the earlier one.
 */
#include "engine/ui/LetterEffects.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

float Sway(double phase) {
  return static_cast<float>(std::sin(phase));
}

// -1 to 1, another value for each letter and moment.
float Noise(int letter, double moment) {
  // Rounding the moment down holds the value until the next whole number; shake passes time * 20
  // and so jumps 20 times a second.
  double value = std::sin(letter * 12.9898 + std::floor(moment) * 78.233) * 43758.5453;
  return static_cast<float>((value - std::floor(value)) * 2 - 1);
}

Color Rainbow(double turns) {
  // The channels run a third of a turn apart, each between 0.1 and 0.9.
  auto channel = [&](double shift) { return 0.5f + 0.4f * Sway((turns + shift) * 2 * kPi); };
  return {channel(0), channel(1.0 / 3), channel(2.0 / 3), 1};
}

struct Effect {
  std::string_view tag;
  void (*apply)(int letter, double time, LetterLook& look);
};
constexpr Effect kEffects[] = {
    {"wave",
     [](int i, double t, LetterLook& look) { look.offset.y += 0.14f * Sway(t * 6 - i * 0.6); }},
    {"bounce", [](int i, double t,
                  LetterLook& look) { look.offset.y += 0.25f * std::abs(Sway(t * 4 - i * 0.4)); }},
    {"slide",
     [](int i, double t, LetterLook& look) { look.offset.x += 0.1f * Sway(t * 4 - i * 0.6); }},
    {"shake",
     [](int i, double t, LetterLook& look) {
       // The shifted index gives the vertical axis noise of its own; otherwise letters would shake
       // along one diagonal.
       look.offset += Vec2{Noise(i, t * 20), Noise(i + 99, t * 20)} * 0.05f;
     }},
    {"wiggle",
     [](int i, double t, LetterLook& look) {
       look.offset += Vec2{Sway(t * 7 + i * 2.3), Sway(t * 9 + i * 1.7)} * 0.05f;
     }},
    {"swing", [](int i, double t, LetterLook& look) { look.turn += 14 * Sway(t * 4 - i * 0.5); }},
    // Hung up by their tops: all together, or each by itself.
    {"pend",
     [](int, double t, LetterLook& look) {
       look.turn += 12 * Sway(t * 3);
       look.offset.x += 0.1f * Sway(t * 3);
     }},
    {"dangle",
     [](int i, double t, LetterLook& look) {
       look.turn += 12 * Sway(t * 3 - i * 0.7);
       look.offset.x += 0.1f * Sway(t * 3 - i * 0.7);
     }},
    {"rot",
     [](int i, double t, LetterLook& look) {
       look.turn -= static_cast<float>(std::fmod(t * 180 - i * 20, 360));
     }},
    {"incr",
     [](int i, double t, LetterLook& look) { look.scale *= 1 + 0.18f * Sway(t * 5 - i * 0.6); }},
    {"fade", [](int i, double t,
                LetterLook& look) { look.alpha *= 0.65f + 0.35f * Sway(t * 4 - i * 0.5); }},
    {"rainb", [](int i, double t, LetterLook& look) { look.color = Rainbow(t * 0.5 - i * 0.06); }},
};

}  // namespace

void ApplyLetterEffect(std::string_view tag, int letter, double time, LetterLook& look) {
  const Effect* effect = std::ranges::find(kEffects, tag, &Effect::tag);
  // An unknown tag leaves the look as it was.
  if (effect != std::end(kEffects)) effect->apply(letter, time, look);
}

}  // namespace engine
