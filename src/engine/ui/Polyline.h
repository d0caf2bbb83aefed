#pragma once

#include <vector>

#include "engine/ui/Graphic.h"

namespace engine {

// A line through points of its rectangle's own space.
class Polyline final : public Graphic {
 public:
  std::vector<Vec2> points;
  float width = 4;
  bool closed = false;
  // The points run from 0 to 1 over the rectangle.
  bool relative = false;

  void Draw(CanvasPainter& painter) override;
  bool Contains(Vec2) const override { return false; }
};

}  // namespace engine
