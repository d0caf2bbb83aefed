#pragma once

#include "sim/navigation/Area.h"

namespace sim {

// One stop of a walk: an area, or a certain place in it. Authored as `{"TargetArea": "Lobby",
// "ClampedTargetPosition": [2, 0], "UseTargetPosition": true}`; `Clamped` holds once it is used.
struct TargetPoint {
  engine::Ref<Area> TargetArea;
  bool UseTargetPosition = false;
  engine::Vec2 ClampedTargetPosition;

  TargetPoint() = default;
  explicit TargetPoint(Area* area) : TargetArea(area) {}
  TargetPoint(Area* area, bool useTargetPosition, engine::Vec2 position) : TargetArea(area) {
    if (useTargetPosition) SetTargetPosition(position);
  }

  // The nearest place in the area.
  void SetTargetPosition(engine::Vec2 position);
  // The certain place, else the area's nearest to the origin.
  engine::Vec2 GetTargetPoint(engine::Vec2 origin) const;
  engine::Vec2 GetNearestPositionTo(engine::Vec2 origin, engine::Vec2 dispersion = {}) const {
    return TargetArea->GetNearestPositionTo(origin, dispersion);
  }
};

}  // namespace sim
