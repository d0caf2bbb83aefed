#include "engine/motion/AnimatedProperty.h"
#include "engine/motion/Tween.h"
#include "engine/world/AudioSource.h"
#include "engine/world/SpriteRenderer.h"

namespace engine {

const AnimatedProperty kSpriteColor{
    "color",
    4,
    false,
    [](SceneObject& o) -> Object* { return o.Get<SpriteRenderer>(); },
    [](const Object& sprite, float* v) {
      Color c = static_cast<const SpriteRenderer&>(sprite).Tint();
      v[0] = c.r;
      v[1] = c.g;
      v[2] = c.b;
      v[3] = c.a;
    },
    [](Object& sprite, const float* v) {
      static_cast<SpriteRenderer&>(sprite).SetTint({v[0], v[1], v[2], v[3]});
    }};

const AnimatedProperty kSpriteAlpha{
    "alpha",
    1,
    false,
    [](SceneObject& o) -> Object* { return o.Get<SpriteRenderer>(); },
    [](const Object& sprite, float* v) {
      v[0] = static_cast<const SpriteRenderer&>(sprite).Tint().a;
    },
    [](Object& object, const float* v) {
      auto& sprite = static_cast<SpriteRenderer&>(object);
      sprite.SetTint(sprite.Tint().WithAlpha(v[0]));
    }};

const AnimatedProperty kAudioVolume{
    "volume",
    1,
    false,
    [](SceneObject& o) -> Object* { return o.Get<AudioSource>(); },
    [](const Object& source, float* v) { v[0] = static_cast<const AudioSource&>(source).volume; },
    [](Object& source, const float* v) { static_cast<AudioSource&>(source).volume = v[0]; }};

Tween Tween::Fade(SpriteRenderer* target, float alpha, float duration) {
  return Property(kSpriteAlpha, target, &alpha, duration);
}
Tween Tween::Recolor(SpriteRenderer* target, Color to, float duration) {
  const float values[] = {to.r, to.g, to.b, to.a};
  return Property(kSpriteColor, target, values, duration);
}
Tween Tween::Volume(AudioSource* target, float to, float duration) {
  return Property(kAudioVolume, target, &to, duration);
}

}  // namespace engine
