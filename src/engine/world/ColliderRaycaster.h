#pragma once

#include "engine/core/Layers.h"
#include "engine/ui/PointerEvent.h"

namespace engine {

// Lets touches reach the colliders that the camera beside it shows.
class ColliderRaycaster : public Component, public PointerCaster {
 public:
  void SetTouchedLayers(LayerMask layers) { _layers = layers; }

  void CastPointer(Vec2 screen, std::vector<PointerHit>& hits) override;

 private:
  ENGINE_DESCRIBED(ColliderRaycaster);
  LayerMask _layers;
};

}  // namespace engine
