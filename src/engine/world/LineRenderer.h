#pragma once

#include <vector>

#include "engine/world/SortedDrawable.h"

namespace engine {

// A line through points, with mitred joins, flat in the xy plane.
class LineRenderer : public SortedDrawable {
 public:
  const std::vector<Vec3>& Points() const { return _points; }
  void SetPoints(std::vector<Vec3> points) { _points = std::move(points); }
  // Adds points at the origin or drops the last ones.
  void SetPointCount(int count) { _points.resize(static_cast<size_t>(std::max(0, count))); }
  // Without effect for an index that isn't there.
  void SetPoint(int index, Vec3 point);
  // Whether the points stand in the world or follow the object.
  void SetUsesWorldSpace(bool world) { _useWorldSpace = world; }
  void SetWidth(float start, float end);
  void SetWidth(float width) { SetWidth(width, width); }
  void SetColors(Color start, Color end);
  void SetColor(Color color) { SetColors(color, color); }

  void Draw(DrawList& list, const Camera& camera) override;
  bool MayBeSeenBy(const Camera&) const override { return _points.size() > 1; }

 private:
  ENGINE_DESCRIBED(LineRenderer);
  std::vector<Vec3> _points;
  bool _useWorldSpace = true;
  float _startWidth = 0.1f, _endWidth = 0.1f;
  Color _startColor, _endColor;
  bool _closed = false;
};

}  // namespace engine
