/*
 * Holds a line's points, widths and colours and passes them to DrawLine at each draw; nothing is
 * kept between draws, so a changed value shows at the next one.
 */
#include "engine/world/LineRenderer.h"

#include "engine/graphics/Shapes.h"

namespace engine {

ENGINE_TYPE(LineRenderer) {
  type.Base<SortedDrawable>();
  ENGINE_FIELDS(_points, _useWorldSpace, _startWidth, _endWidth, _startColor, _endColor, _closed);
}

void LineRenderer::SetPoint(int index, Vec3 point) {
  size_t i = static_cast<size_t>(index);
  // A negative index becomes a huge size_t, so this one comparison turns it away too.
  if (i < _points.size()) _points[i] = point;
}

void LineRenderer::SetWidth(float start, float end) {
  _startWidth = start;
  _endWidth = end;
}

void LineRenderer::SetColors(Color start, Color end) {
  _startColor = start;
  _endColor = end;
}

void LineRenderer::Draw(DrawList& list, const Camera&) {
  DrawLine(list, _points, _useWorldSpace ? Mat4{} : Owner()->WorldMatrix(),
           {.startWidth = _startWidth,
            .endWidth = _endWidth,
            .startColor = PackColor(_startColor),
            .endColor = PackColor(_endColor),
            .closed = _closed});
}

}  // namespace engine
