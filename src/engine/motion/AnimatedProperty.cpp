#include "engine/motion/AnimatedProperty.h"

#include "engine/core/SceneObject.h"
#include "engine/world/SpriteRenderer.h"

namespace engine {

namespace {

Object* Itself(SceneObject& object) {
  return &object;
}

template <Vec3 (SceneObject::*Getter)() const>
void Get(const Object& object, float* values) {
  Vec3 v = (static_cast<const SceneObject&>(object).*Getter)();
  values[0] = v.x;
  values[1] = v.y;
  values[2] = v.z;
}

template <void (SceneObject::*Setter)(Vec3)>
void Set(Object& object, const float* values) {
  (static_cast<SceneObject&>(object).*Setter)({values[0], values[1], values[2]});
}

}  // namespace

const AnimatedProperty kWorldPosition{
    "worldPosition", 3, false, Itself, Get<&SceneObject::Position>, Set<&SceneObject::SetPosition>};
const AnimatedProperty kPosition{"position",
                                 3,
                                 false,
                                 Itself,
                                 Get<&SceneObject::LocalPosition>,
                                 Set<&SceneObject::SetLocalPosition>};
const AnimatedProperty kRotation{"rotation",
                                 3,
                                 true,
                                 Itself,
                                 Get<&SceneObject::LocalEulerAngles>,
                                 Set<&SceneObject::SetLocalEulerAngles>};
const AnimatedProperty kScale{
    "scale", 3, false, Itself, Get<&SceneObject::LocalScale>, Set<&SceneObject::SetLocalScale>};
const AnimatedProperty kActive{"active",
                               1,
                               false,
                               Itself,
                               [](const Object& object, float* values) {
                                 values[0] = static_cast<const SceneObject&>(object).IsActiveSelf();
                               },
                               [](Object& object, const float* values) {
                                 static_cast<SceneObject&>(object).SetActive(values[0] >= 0.5f);
                               }};

FoundProperty FindAnimatedProperty(SceneObject& object, std::string_view name) {
  static constexpr const AnimatedProperty* kAll[] = {
      &kPosition,      &kRotation,    &kScale,       &kActive,
      &kWorldPosition, &kSpriteColor, &kSpriteAlpha, &kAudioVolume,
  };
  for (const AnimatedProperty* property : kAll) {
    if (property->name != name) continue;
    if (Object* carrier = property->find(object)) return {property, carrier};
  }
  return {};
}

Object* FindPicture(SceneObject& object) {
  return object.Get<SpriteRenderer>();
}

void ShowSprite(Object& picture, Sprite* sprite) {
  static_cast<SpriteRenderer&>(picture).SetPicture(sprite);
}

}  // namespace engine
