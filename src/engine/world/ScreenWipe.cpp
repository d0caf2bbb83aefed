/*
 * Adds the wipe to the frame only while its threshold is above 0; without a material nothing is
 * drawn.
 */
#include "engine/world/ScreenWipe.h"

#include "engine/graphics/DrawList.h"

namespace engine {

ENGINE_TYPE(ScreenWipe) {
  type.Base<Component>();
  ENGINE_FIELDS(_order);
}

void ScreenWipe::DrawOverlay(DrawList& list) {
  if (_material && _material->GetFloat("_Threshold") > 0) list.AddWipe(*_material);
}

}  // namespace engine
