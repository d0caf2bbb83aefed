#pragma once

#include "engine/ui/CanvasPainter.h"

namespace engine {

// Nothing below it is seen or touched outside of its rectangle. Cheap; the
// rectangle must not be turned.
class RectMask final : public Component, public CanvasModifier {
 public:
  void BeginDraw(CanvasPainter& painter) override;
  void EndDraw(CanvasPainter& painter) override;
  bool LetsTouch(Vec2 screen, const Camera* camera) const override;
};

// Nothing below it is seen outside of the shape that its own graphic draws.
class Mask final : public Component, public CanvasModifier {
 public:
  // Whether the shape itself is seen too.
  bool showGraphic = true;
  float alphaCutoff = 0.5f;

  void BeginDraw(CanvasPainter& painter) override;
  void EndDraw(CanvasPainter& painter) override;
  bool LetsTouch(Vec2 screen, const Camera* camera) const override;

 private:
  bool _masks = false;
};

}  // namespace engine
