/*
 * Moves a boat to each target point over a time set by distance and speed, then makes the target
 * its current area.
 */
#include "sim/navigation/BoatNavigatorController.h"

#include "engine/core/Time.h"

namespace sim {

using engine::Vec3;

ENGINE_TYPE(BoatNavigatorController) {
  type.Base<NavigationControllerBase>();
  ENGINE_FIELDS(_movementCurve, _shortMovementSpeed, _distanceToUseShortSpeed);
}

engine::Routine BoatNavigatorController::OnTargetPointDequeued(TargetPoint point) {
  if (!point.TargetArea) co_return;
  const Vec3 start = Owner()->Position();
  const Vec3 end(point.GetTargetPoint(start.XY()));
  float distance = Distance(start.XY(), end.XY());
  float speed = distance < _distanceToUseShortSpeed ? _shortMovementSpeed : MovementSpeed();
  // A distance of 6 at speed 2 takes 3 seconds, and the default curve has the boat halfway after
  // 1.5. Without speed the duration is 0, which skips the loop and its division.
  float duration = speed > 0 ? distance / speed : 0;
  for (float elapsed = 0; elapsed < duration;) {
    elapsed += engine::Time::Delta();
    float way = engine::Clamp01(_movementCurve.Evaluate(elapsed / duration));
    Owner()->SetPosition(start + (end - start) * way);
    co_await engine::NextFrame();
  }
  SetCurrentArea(point.TargetArea);
}

}  // namespace sim
