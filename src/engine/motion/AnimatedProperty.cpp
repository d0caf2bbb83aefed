#include "engine/motion/AnimatedProperty.h"

#include "engine/core/SceneObject.h"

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
const AnimatedProperty kActive{
    "active", 1, false, Itself,
    [](const Object& object, float* values) {
      values[0] = static_cast<const SceneObject&>(object).IsActiveSelf();
    },
    [](Object& object, const float* values) {
      static_cast<SceneObject&>(object).SetActive(values[0] >= 0.5f);
    }};

const AnimatedProperty* FindAnimatedProperty(std::string_view name) {
  for (const AnimatedProperty* property :
       {&kPosition, &kRotation, &kScale, &kActive, &kWorldPosition}) {
    if (property->name == name) return property;
  }
  return nullptr;
}

}  // namespace engine
