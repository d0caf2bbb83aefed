/*
 * Passes a pointer cast on to the Canvas of its own object; without one it adds no hits.
 */
#include "engine/ui/GraphicRaycaster.h"

#include "engine/ui/Canvas.h"

namespace engine {

ENGINE_TYPE(GraphicRaycaster) {
  type.Base<Component>();
}

void GraphicRaycaster::CastPointer(Vec2 screen, std::vector<PointerHit>& hits) {
  if (auto* canvas = Get<Canvas>()) canvas->Cast(screen, hits);
}

}  // namespace engine
