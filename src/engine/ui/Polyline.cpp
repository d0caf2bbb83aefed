/*
 * Draws an open or closed line of even width through its points, in the graphic's paint colour, by
 * handing the path to DrawLine.
 */
#include "engine/ui/Polyline.h"

#include "engine/graphics/Shapes.h"

namespace engine {

ENGINE_TYPE(Polyline) {
  type.Base<Graphic>();
  ENGINE_FIELDS(points, width, closed, relative);
}

void Polyline::Draw(CanvasPainter& painter) {
  engine::Rect r = Rect()->Rect();
  std::vector<Vec3> path;
  path.reserve(points.size());
  // In a 200 by 100 rectangle with its pivot in the middle, a relative {1, 0.5} becomes {100, 0}.
  for (Vec2 p : points) path.push_back(relative ? Vec2{r.x, r.y} + p * r.Size() : p);
  uint32_t paint = PaintColor(painter);
  DrawLine(painter.list, path, painter.Place(*Owner()),
           {.startWidth = width,
            .endWidth = width,
            .startColor = paint,
            .endColor = paint,
            .closed = closed});
}

}  // namespace engine
