#include "engine/world/SpriteMask.h"

#include "engine/graphics/Shapes.h"

namespace engine {

ENGINE_TYPE(SpriteMask) {
  type.Base<Component>();
  type.Field("_sprite", &SpriteMask::_sprite);
  type.Field("_alphaCutoff", &SpriteMask::_alphaCutoff);
}

void SpriteMask::DrawShape(DrawList& list) const {
  if (_sprite) DrawSprite(list, _sprite->Frame(), Owner()->WorldMatrix());
}

}  // namespace engine
