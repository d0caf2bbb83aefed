/*
 * Draws a sprite at its own size, or stretched or tiled over an authored one. `MayBeSeenBy` also
 * rules out a missing sprite, which `Draw` does not check, so it has to be asked first. Flips
 * mirror the picture around its pivot, and bounds and drawing must agree on that.
 */
#include "engine/world/SpriteRenderer.h"

#include "engine/graphics/Shapes.h"
#include "engine/world/Camera.h"

namespace engine {

ENGINE_ENUM(SpriteDrawMode, Simple, Sliced, Tiled);

ENGINE_TYPE(SpriteRenderer) {
  type.Base<SortedDrawable>();
  ENGINE_FIELDS(_sprite, _color, _flipX, _flipY, _drawMode, _size);
}

Vec2 SpriteRenderer::Size() const {
  if (_drawMode != SpriteDrawMode::Simple) return _size;
  return _sprite ? _sprite->Size() : Vec2{};
}

Rect SpriteRenderer::LocalBounds() const {
  Vec2 size = Size();
  Vec2 pivot = _sprite ? _sprite->Frame().pivot : Vec2{0.5f, 0.5f};
  // The pivot is a fraction of the size. At width 4 and pivot 0.25 the picture spans -1 to 3;
  // flipped, the pivot is 0.75 and it spans -3 to 1.
  if (_flipX) pivot.x = 1 - pivot.x;
  if (_flipY) pivot.y = 1 - pivot.y;
  return {-pivot.x * size.x, -pivot.y * size.y, size.x, size.y};
}

bool SpriteRenderer::MayBeSeenBy(const Camera& camera) const {
  if (!_sprite || _color.a <= 0) return false;
  Rect bounds = LocalBounds();
  const Mat4& world = Owner()->WorldMatrix();
  // The two half sides together are never shorter than the way from centre to corner, however the
  // object is turned or scaled: 6 by 8 units give 3 + 4 = 7, the corner is 5 away. The circle may
  // be too big, but never cuts the picture off.
  Vec3 halfX = world.Direction({bounds.width / 2, 0}),
       halfY = world.Direction({0, bounds.height / 2});
  return camera.Sees(world.Point(bounds.Center()), halfX.Length() + halfY.Length());
}

void SpriteRenderer::Draw(DrawList& list, const Camera&) {
  const SpriteFrame& frame = _sprite->Frame();
  Paint paint{.color = PackColor(_color)};
  if (_drawMode == SpriteDrawMode::Simple) {
    DrawSprite(list, frame, Owner()->WorldMatrix(), paint, _flipX, _flipY);
    return;
  }
  // Negating the matrix's x or y axis mirrors around the origin, where the pivot lies, and leaves
  // the position alone. The rect below therefore uses the unflipped pivot; flipping that too would
  // shift the picture.
  Mat4 flipped = Owner()->WorldMatrix();
  for (int i = 0; i < 4; ++i) {
    if (_flipX) flipped.m[i] = -flipped.m[i];
    if (_flipY) flipped.m[i + 4] = -flipped.m[i + 4];
  }
  Rect rect{-frame.pivot.x * _size.x, -frame.pivot.y * _size.y, _size.x, _size.y};
  // The last argument is the size of one picture pixel in units, such as 0.01 at 100 pixels per
  // unit.
  DrawSpriteIn(list, frame, rect, flipped, paint,
               _drawMode == SpriteDrawMode::Sliced ? SpriteFit::Sliced : SpriteFit::Tiled,
               1 / frame.pixelsPerUnit);
}

}  // namespace engine
