#pragma once

#include "engine/motion/Curve.h"
#include "sim/navigation/NavigationControllerBase.h"

namespace sim {

// Glides from stop to stop along a curve.
class BoatNavigatorController : public NavigationControllerBase {
 protected:
  engine::Routine OnTargetPointDequeued(TargetPoint point) override;

 private:
  ENGINE_DESCRIBED(BoatNavigatorController);
  engine::Curve _movementCurve = engine::Curve::Of(engine::Ease::InOutSine);
  float _shortMovementSpeed = 0.5f;
  float _distanceToUseShortSpeed = 0;
};

}  // namespace sim
