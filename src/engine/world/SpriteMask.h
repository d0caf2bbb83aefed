#pragma once

#include "engine/core/Component.h"
#include "engine/graphics/Sprite.h"

namespace engine {

class DrawList;

// Lends its picture's shape to the drawables that heed masks: all of them, or only those in its
// sorting group. Several masks add up.
class SpriteMask : public Component {
 public:
  Sprite* Picture() const { return _sprite; }
  void SetPicture(Sprite* sprite) { _sprite = sprite; }
  // What is more transparent lies outside.
  float AlphaCutoff() const { return _alphaCutoff; }

  void DrawShape(DrawList& list) const;

 private:
  ENGINE_DESCRIBED(SpriteMask);
  Ref<Sprite> _sprite;
  float _alphaCutoff = 0.5f;
};

}  // namespace engine
