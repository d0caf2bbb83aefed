/*
 * Describes the values of a scene object itself that animations can move, and finds a value by
 * name along with the object that carries it. Callers then read and write plain floats without
 * knowing the carrier's type. Pictures are handled apart, since a sprite isn't a number.
 */
#include "engine/motion/AnimatedProperty.h"

#include "engine/ui/Picture.h"
#include "engine/world/SpriteRenderer.h"

namespace engine {

const AnimatedProperty kWorldPosition =
    MakeProperty<SceneObject, Vec3, [](const SceneObject& o) { return o.Position(); },
                 [](SceneObject& o, Vec3 v) { o.SetPosition(v); }>("worldPosition");
const AnimatedProperty kPosition =
    MakeProperty<SceneObject, Vec3, [](const SceneObject& o) { return o.LocalPosition(); },
                 [](SceneObject& o, Vec3 v) { o.SetLocalPosition(v); }>("position");
const AnimatedProperty kRotation =
    MakeProperty<SceneObject, Vec3, [](const SceneObject& o) { return o.LocalEulerAngles(); },
                 [](SceneObject& o, Vec3 v) { o.SetLocalEulerAngles(v); }>("rotation", true);
const AnimatedProperty kScale =
    MakeProperty<SceneObject, Vec3, [](const SceneObject& o) { return o.LocalScale(); },
                 [](SceneObject& o, Vec3 v) { o.SetLocalScale(v); }>("scale");
// Carried as a float so that it fits the common form; from 0.5 up the object is on.
const AnimatedProperty kActive =
    MakeProperty<SceneObject, float, [](const SceneObject& o) { return o.IsActiveSelf() ? 1 : 0; },
                 [](SceneObject& o, float v) { o.SetActive(v >= 0.5f); }>("active");

// A name match alone isn't enough: if the object lacks the carrier, `find` gives null and the
// search goes on. The table stores only addresses, so it doesn't depend on when the properties
// themselves are initialised.
FoundProperty FindAnimatedProperty(SceneObject& object, std::string_view name) {
  // Where several have the name, the first that the object carries counts.
  static constexpr const AnimatedProperty* kAll[] = {
      &kPosition,         &kRotation,     &kScale,       &kActive,       &kWorldPosition,
      &kGroupAlpha,       &kGraphicAlpha, &kSpriteAlpha, &kGraphicColor, &kSpriteColor,
      &kAnchoredPosition, &kSizeDelta,    &kFillAmount,  &kSliderValue,  &kAudioVolume,
  };
  for (const AnimatedProperty* property : kAll) {
    if (property->name != name) continue;
    if (Object* carrier = property->find(object)) return {property, carrier};
  }
  return {};
}

Object* FindPicture(SceneObject& object) {
  if (auto* picture = object.Get<Picture>()) return picture;
  return object.Get<SpriteRenderer>();
}

// Expects what `FindPicture` returned: whatever isn't a `Picture` is cast to `SpriteRenderer`
// without a check.
void ShowSprite(Object& object, Sprite* sprite) {
  if (auto* picture = dynamic_cast<Picture*>(&object)) {
    picture->SetSprite(sprite);
  } else {
    static_cast<SpriteRenderer&>(object).SetPicture(sprite);
  }
}

}  // namespace engine
