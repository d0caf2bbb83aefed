/*
 * Draws a sprite, or a plain rectangle without one, and tells the layout the sprite's natural
 * size. Draw picks the sprite, resolves Auto, then hands over to the sliced, tiled, filled or
 * simple drawing.
 */
#include "engine/ui/Picture.h"

namespace engine {

ENGINE_ENUM(PictureType, Auto, Simple, Sliced, Tiled, Filled);
ENGINE_ENUM(FillMethod, Horizontal, Vertical, Radial);

ENGINE_TYPE(Picture) {
  type.Base<Graphic>();
  ENGINE_FIELDS(sprite, type, preserveAspect, fillCenter, fillMethod, fillAmount, fillReversed,
                fillOrigin, gray);
  ENGINE_METHODS(SetSprite, SetFillAmount);
}

Vec2 InterfaceSize(const Sprite& sprite) {
  // A frame 200 wide at 50 pixels per unit measures 400.
  return sprite.Frame().size * (100 / sprite.Frame().pixelsPerUnit);
}

LayoutWish Picture::Wish(int axis) {
  if (!sprite) return {};
  Vec2 size = InterfaceSize(*sprite);
  // Min stays 0, so a layout may shrink the picture. The state sprite isn't asked, so showing it
  // doesn't change the wish.
  return {.preferred = axis == 0 ? size.x : size.y};
}

void Picture::Draw(CanvasPainter& painter) {
  Paint paint{.color = PaintColor(painter), .shade = gray ? Shade::Gray : Shade::Picture};
  if (paint.color >> 24 == 0) return;
  engine::Rect rect = Rect()->Rect();
  Mat4 place = painter.Place(*Owner());
  Sprite* shown = stateSprite ? stateSprite : sprite;
  if (!shown) {
    // Without a sprite the bar just gets shorter from the rectangle's origin; Radial shortens the
    // width.
    if (type == PictureType::Filled && fillAmount < 1) {
      (fillMethod == FillMethod::Vertical ? rect.height : rect.width) *= Clamp01(fillAmount);
    }
    return DrawRect(painter.list, rect, place, paint);
  }
  const SpriteFrame& frame = shown->Frame();
  float pixelSize = 100 / frame.pixelsPerUnit;
  PictureType kind = type;
  if (kind == PictureType::Auto) {
    kind = frame.border.Any() ? PictureType::Sliced : PictureType::Simple;
  }
  if (kind == PictureType::Sliced || kind == PictureType::Tiled) {
    SpriteFit fit = kind == PictureType::Sliced ? SpriteFit::Sliced : SpriteFit::Tiled;
    return DrawSpriteIn(painter.list, frame, rect, place, paint, fit, pixelSize, fillCenter);
  }
  if (preserveAspect && frame.size.x > 0 && frame.size.y > 0) {
    // The smaller ratio makes the whole frame fit: 200 by 100 in a square of 100 becomes 100 by
    // 50, centred.
    float scale = std::min(rect.width / frame.size.x, rect.height / frame.size.y);
    Vec2 size = frame.size * scale, corner = rect.Center() - size * 0.5f;
    rect = {corner.x, corner.y, size.x, size.y};
  }
  if (kind == PictureType::Filled) {
    Fill fill{fillMethod, Clamp01(fillAmount), fillReversed, fillOrigin};
    return DrawSpriteFilled(painter.list, frame, rect, place, paint, fill);
  }
  DrawSpriteIn(painter.list, frame, rect, place, paint);
}

}  // namespace engine
