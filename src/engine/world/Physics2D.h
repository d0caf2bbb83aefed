#pragma once

#include <vector>

#include "engine/core/Layers.h"
#include "engine/core/Math.h"

namespace engine {

class Camera;
class Collider2D;

struct Contact2D {
  Collider2D* own;
  Collider2D* other;
  bool isTrigger;  // one of the two is
};

// Implement it on a component beside the collider or its Rigidbody2D. Told after the physics step;
// at least one of the two colliders must belong to a Rigidbody2D that is not static.
class IContact2D {
 public:
  virtual ~IContact2D() = default;
  virtual void OnContactBegin(const Contact2D& contact) = 0;
  virtual void OnContactEnd(const Contact2D& contact) {}
};

struct ScreenHit2D {
  Collider2D* collider;
  Vec3 point;  // in the plane of the collider's object
  // Of its picture, or of the outermost sorting group around that.
  int sortingLayer, sortingOrder;
  float distance;  // along the view
};

struct Physics2D {
  static void SetGravity(Vec2 gravity);

  // Running colliders, triggers too, that touch the shape; the oldest first.
  static std::vector<Collider2D*> OverlapPoint(Vec2 point, LayerMask layers = {});
  static std::vector<Collider2D*> OverlapCircle(Vec2 center, float radius, LayerMask layers = {});
  static std::vector<Collider2D*> OverlapBox(Rect box, LayerMask layers = {});

  // What the camera shows under a screen point, front first, as it is drawn.
  static std::vector<ScreenHit2D> CastScreen(const Camera& camera, Vec2 screen,
                                             LayerMask layers = {});
};

}  // namespace engine
