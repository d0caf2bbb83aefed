#pragma once

#include "engine/graphics/Sprite.h"
#include "engine/world/SortedDrawable.h"

namespace engine {

// Simple: the picture's own size. Sliced and Tiled fill `Size`, keeping the picture's borders.
enum class SpriteDrawMode : uint8_t { Simple, Sliced, Tiled };

class SpriteRenderer : public SortedDrawable {
 public:
  Sprite* Picture() const { return _sprite; }
  void SetPicture(Sprite* sprite) { _sprite = sprite; }
  Color Tint() const { return _color; }
  void SetTint(Color color) { _color = color; }
  void SetFlipX(bool flip) { _flipX = flip; }
  void SetDrawMode(SpriteDrawMode mode) { _drawMode = mode; }
  // In the object's units; the picture's own in simple mode.
  Vec2 Size() const;
  void SetSize(Vec2 size) { _size = size; }
  // Around the object's origin, in its units.
  Rect LocalBounds() const;

  void Draw(DrawList& list, const Camera& camera) override;
  bool MayBeSeenBy(const Camera& camera) const override;

 private:
  ENGINE_DESCRIBED(SpriteRenderer);
  Ref<Sprite> _sprite;
  Color _color;
  bool _flipX = false, _flipY = false;
  SpriteDrawMode _drawMode = SpriteDrawMode::Simple;
  Vec2 _size{1, 1};
};

}  // namespace engine
