#pragma once

#include <string>

#include "engine/core/Math.h"

namespace engine {

class SceneObject;

// What a finger meets that is put on the middle of an object.
struct Aim {
  Vec2 point;            // on the screen, or beyond its edge
  bool isTaken = false;  // the object takes the tap, or a part of it
  std::string obstacle;  // why not

  static Aim At(SceneObject* object);
  // Of a point of the object's own space: its canvas may have a camera of its own.
  static Vec2 ScreenPoint(const SceneObject* object, Vec3 world);
};

}  // namespace engine
