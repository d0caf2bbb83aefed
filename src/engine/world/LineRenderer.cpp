#include "engine/world/LineRenderer.h"

#include "engine/graphics/Shapes.h"

namespace engine {

ENGINE_TYPE(LineRenderer) {
  type.Base<SortedDrawable>();
  type.Field("_points", &LineRenderer::_points);
  type.Field("_useWorldSpace", &LineRenderer::_useWorldSpace);
  type.Field("_startWidth", &LineRenderer::_startWidth);
  type.Field("_endWidth", &LineRenderer::_endWidth);
  type.Field("_startColor", &LineRenderer::_startColor);
  type.Field("_endColor", &LineRenderer::_endColor);
  type.Field("_closed", &LineRenderer::_closed);
}

void LineRenderer::SetPoint(int index, Vec3 point) {
  size_t i = static_cast<size_t>(index);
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
