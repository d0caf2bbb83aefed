/*
 * Draws the mask's picture where its object stands, or nothing without a picture; the alpha cutoff
 * is not applied here but left to whoever asks for the shape.
 */
#include "engine/world/SpriteMask.h"

#include "engine/graphics/Shapes.h"

namespace engine {

ENGINE_TYPE(SpriteMask) {
  type.Base<Component>();
  ENGINE_FIELDS(_sprite, _alphaCutoff);
}

void SpriteMask::DrawShape(DrawList& list) const {
  if (_sprite) DrawSprite(list, _sprite->Frame(), Owner()->WorldMatrix());
}

}  // namespace engine
