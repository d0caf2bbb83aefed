/*
 * Lets tweens drive a sprite's tint and alpha and an audio source's volume, each through a getter
 * and setter pair given to Property.
 */
#include "engine/motion/AnimatedProperty.h"
#include "engine/motion/Tween.h"
#include "engine/world/AudioSource.h"
#include "engine/world/SpriteRenderer.h"

namespace engine {

// Tasks keep a pointer to their property, so it must outlive them.
const AnimatedProperty kSpriteColor =
    MakeProperty<SpriteRenderer, Color, [](const SpriteRenderer& s) { return s.Tint(); },
                 [](SpriteRenderer& s, Color c) { s.SetTint(c); }>("color");
// Writes into the present tint, so a Recolor running beside it keeps its colour.
const AnimatedProperty kSpriteAlpha =
    MakeProperty<SpriteRenderer, float, [](const SpriteRenderer& s) { return s.Tint().a; },
                 [](SpriteRenderer& s, float a) { s.SetTint(s.Tint().WithAlpha(a)); }>("alpha");
const AnimatedProperty kAudioVolume =
    MakeProperty<AudioSource, float, [](const AudioSource& s) { return s.volume; },
                 [](AudioSource& s, float v) { s.volume = v; }>("volume");

Tween Tween::Fade(SpriteRenderer* target, float alpha, float duration) {
  return Property(kSpriteAlpha, target, &alpha, duration);
}
Tween Tween::Recolor(SpriteRenderer* target, Color to, float duration) {
  // Passes the colour as floats that follow one another from `r`.
  return Property(kSpriteColor, target, &to.r, duration);
}
Tween Tween::Volume(AudioSource* target, float to, float duration) {
  return Property(kAudioVolume, target, &to, duration);
}

}  // namespace engine
