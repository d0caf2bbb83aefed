#pragma once

#include <cstring>
#include <string_view>
#include <type_traits>

#include "engine/core/SceneObject.h"

namespace engine {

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

// Describes a value of type `V`: a float, a vector or a colour.
//   MakeProperty<Picture, float, [](const Picture& p) { return p.fillAmount; },
//                [](Picture& p, float fill) { p.fillAmount = fill; }>("fill")
template <class T, class V, auto Getter, auto Setter>
constexpr AnimatedProperty MakeProperty(std::string_view name, bool isAngle = false) {
  AnimatedProperty property{};
  property.name = name;
  property.size = sizeof(V) / sizeof(float);
  property.isAngle = isAngle;
  property.find = [](SceneObject& object) -> Object* {
    if constexpr (std::is_same_v<T, SceneObject>) {
      return &object;
    } else {
      return object.Get<T>();
    }
  };
  property.get = [](const Object& object, float* values) {
    V value = decltype(Getter){}(static_cast<const T&>(object));
    std::memcpy(values, &value, sizeof(V));
  };
  property.set = [](Object& object, const float* values) {
    V value;
    std::memcpy(&value, values, sizeof(V));
    decltype(Setter){}(static_cast<T&>(object), value);
  };
  return property;
}

// The one of that name which the object has, with its carrier; none otherwise.
struct FoundProperty {
  const AnimatedProperty* property = nullptr;
  Object* carrier = nullptr;
};
FoundProperty FindAnimatedProperty(SceneObject& object, std::string_view name);

extern const AnimatedProperty kWorldPosition, kPosition, kRotation, kScale, kActive;
extern const AnimatedProperty kSpriteColor, kSpriteAlpha, kAudioVolume;
extern const AnimatedProperty kAnchoredPosition, kSizeDelta, kGroupAlpha, kGraphicColor,
    kGraphicAlpha, kFillAmount, kSliderValue;

// Whatever shows a picture on the object, and may show another.
Object* FindPicture(SceneObject& object);
void ShowSprite(Object& picture, Sprite* sprite);

}  // namespace engine
