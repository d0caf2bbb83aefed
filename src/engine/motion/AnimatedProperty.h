#pragma once

#include <string_view>

namespace engine {

class Object;
class SceneObject;

// A value of an object that tweens and animation clips move: up to four numbers.
struct AnimatedProperty {
  std::string_view name;  // in clips
  int size;
  bool isAngle;  // degrees, tweened the shortest way
  // Who carries the value on a scene object; may give none.
  Object* (*find)(SceneObject& object);
  void (*get)(const Object& object, float* values);
  void (*set)(Object& object, const float* values);
};

// None for an unknown name.
const AnimatedProperty* FindAnimatedProperty(std::string_view name);

extern const AnimatedProperty kWorldPosition, kPosition, kRotation, kScale, kActive;

}  // namespace engine
