#pragma once

#include "engine/ui/PointerEvent.h"

namespace engine {

// Lets touches reach the graphics of the canvas beside it. A canvas that overrides its sorting
// needs one of its own.
class GraphicRaycaster final : public Component, public PointerCaster {
 public:
  void CastPointer(Vec2 screen, std::vector<PointerHit>& hits) override;
};

}  // namespace engine
