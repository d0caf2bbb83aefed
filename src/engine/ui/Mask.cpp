/*
 * Limits drawing to a rectangle or to the shape of a graphic, from BeginDraw until the matching
 * EndDraw. Both kinds of mask test touches against the rectangle alone, so Mask takes them in
 * transparent corners too.
 */
#include "engine/ui/Mask.h"

#include "engine/ui/Graphic.h"

namespace engine {

ENGINE_TYPE(RectMask) {
  type.Base<Component>();
}

ENGINE_TYPE(Mask) {
  type.Base<Component>();
  ENGINE_FIELDS(showGraphic, alphaCutoff);
}

void RectMask::BeginDraw(CanvasPainter& painter) {
  Rect rect = Owner()->Rect() ? Owner()->Rect()->Rect() : Rect{};
  painter.clip = painter.PixelsOf(*Owner(), rect);
  painter.list.PushClip(*painter.clip);
}

void RectMask::EndDraw(CanvasPainter& painter) {
  painter.list.PopClip();
}

bool RectMask::LetsTouch(Vec2 screen, const Camera* camera) const {
  return Owner()->Rect() && Owner()->Rect()->ContainsScreenPoint(screen, camera);
}

void Mask::BeginDraw(CanvasPainter& painter) {
  auto* graphic = Get<Graphic>();
  // Remembered for EndDraw, so that it pops only what was pushed, even if the graphic is switched
  // on or off in between.
  _masks = graphic && graphic->IsEnabled();
  if (!_masks) return;
  // The shape counts, however faint the group around it is.
  CanvasPainter shape = painter;
  shape.alpha = 1;
  painter.list.BeginMask(alphaCutoff);
  graphic->Draw(shape);
  painter.list.EndMask();
  painter.skipsGraphic = !showGraphic;
}

void Mask::EndDraw(CanvasPainter& painter) {
  if (_masks) painter.list.PopMask();
}

bool Mask::LetsTouch(Vec2 screen, const Camera* camera) const {
  return Owner()->Rect() && Owner()->Rect()->ContainsScreenPoint(screen, camera);
}

}  // namespace engine
