#pragma once

#include "engine/ui/CanvasPainter.h"
#include "engine/ui/RectTransform.h"

namespace engine {

// Something seen on a canvas, in the rectangle of its object. Plain fields may change at any time:
// the next frame shows it.
class Graphic : public Component {
 public:
  Color color;
  // Whether touches end here; also where nothing is seen.
  bool raycastTarget = true;
  // Multiplied with the colour; set by widgets for their states.
  Color tint;

  RectTransform* Rect() const { return Owner()->Rect(); }

  virtual void Draw(CanvasPainter& painter) = 0;
  virtual bool Contains(Vec2 local) const { return Rect()->Rect().Contains(local); }

  // A graphic without a "Rect" gets one of default size.
  void OnCreate() override {
    if (!Owner()->Rect()) Owner()->Add<RectTransform>();
  }

 protected:
  uint32_t PaintColor(const CanvasPainter& painter) const { return painter.Tint(color * tint); }
};

}  // namespace engine
