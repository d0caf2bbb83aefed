/*
 * Settles where in an area a walk ends: a wanted position is moved to the area's nearest place, or
 * kept as it is without an area.
 */
#include "sim/navigation/TargetPoint.h"

namespace sim {

ENGINE_TYPE(TargetPoint) {
  ENGINE_FIELDS(TargetArea, UseTargetPosition, ClampedTargetPosition);
}

void TargetPoint::SetTargetPosition(engine::Vec2 position) {
  UseTargetPosition = true;
  ClampedTargetPosition = TargetArea ? TargetArea->GetNearestPositionTo(position) : position;
}

engine::Vec2 TargetPoint::GetTargetPoint(engine::Vec2 origin) const {
  return UseTargetPosition ? ClampedTargetPosition : TargetArea->GetNearestPositionTo(origin);
}

}  // namespace sim
