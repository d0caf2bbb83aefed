#pragma once

#include <string_view>

namespace engine {

class Object;
class SceneObject;
class Sprite;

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

// The one of that name which the object has, with its carrier; none otherwise.
struct FoundProperty {
  const AnimatedProperty* property = nullptr;
  Object* carrier = nullptr;
};
FoundProperty FindAnimatedProperty(SceneObject& object, std::string_view name);

extern const AnimatedProperty kWorldPosition, kPosition, kRotation, kScale, kActive;
extern const AnimatedProperty kSpriteColor, kSpriteAlpha, kAudioVolume;

// Whatever shows a picture on the object, and may show another.
Object* FindPicture(SceneObject& object);
void ShowSprite(Object& picture, Sprite* sprite);

}  // namespace engine
