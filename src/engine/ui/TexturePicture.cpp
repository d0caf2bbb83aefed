/*
 * Draws the uvRect part of a texture as one tinted quad over the object's rectangle, and nothing
 * without a texture.
 */
#include "engine/ui/TexturePicture.h"

namespace engine {

ENGINE_TYPE(TexturePicture) {
  type.Base<Graphic>();
  ENGINE_FIELDS(uvRect);
}

void TexturePicture::Draw(CanvasPainter& painter) {
  if (!texture) return;
  engine::Rect r = Rect()->Rect();
  Mat4 place = painter.Place(*Owner());
  // Texture rows count from the top here, so a uvRect with y 0 and height 0.25 starts at 0.75.
  painter.list.AddQuad(texture.get(),
                       {place.Point({r.x, r.y}), place.Point({r.Right(), r.y}),
                        place.Point({r.Right(), r.Top()}), place.Point({r.x, r.Top()})},
                       {uvRect.x, 1 - uvRect.Top(), uvRect.width, uvRect.height},
                       {.color = PaintColor(painter)});
}

}  // namespace engine
