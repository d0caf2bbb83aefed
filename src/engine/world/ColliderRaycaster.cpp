/*
 * Turns the colliders under a screen point into pointer hits, using the camera on the same object.
 * Without a running camera, or outside its pixels, it adds none.
 */
#include "engine/world/ColliderRaycaster.h"

#include "engine/world/Collider2D.h"
#include "engine/world/Physics2D.h"

namespace engine {

ENGINE_TYPE(ColliderRaycaster) {
  type.Base<Component>();
  ENGINE_FIELDS(_layers);
}

void ColliderRaycaster::CastPointer(Vec2 screen, std::vector<PointerHit>& hits) {
  auto* camera = Get<Camera>();
  if (!camera || !camera->IsActiveAndEnabled() || !camera->PixelRect().Contains(screen)) return;
  // A layer must be both touchable and drawn by the camera.
  LayerMask layers{_layers.bits & camera->CullingMask().bits};
  std::vector<ScreenHit2D> found = Physics2D::CastScreen(*camera, screen, layers);
  int depth = static_cast<int>(found.size());
  for (const ScreenHit2D& hit : found) {
    // Depth counts down to keep the order found: three hits get 3, 2 and 1.
    hits.push_back({.object = hit.collider->Owner(),
                    .worldPosition = hit.point,
                    .camera = camera,
                    .sortingLayer = hit.sortingLayer,
                    .sortingOrder = hit.sortingOrder,
                    .distance = hit.distance,
                    .depth = depth--});
  }
}

}  // namespace engine
