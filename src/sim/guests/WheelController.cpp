/*
 * Turns the wheel while hamsters drive it and lets it run out when the last one leaves; a hamster
 * that arrives meanwhile stops the slowing down and takes over.
 */
#include "sim/guests/WheelController.h"

#include "engine/core/Math.h"
#include "engine/core/Time.h"
#include "sim/navigation/Area.h"
#include "sim/visuals/FurnitureHolder.h"

namespace sim {

ENGINE_TYPE(WheelController) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_wheelArea, _wheel, _rotator, _turnSpeed);
}

namespace {

constexpr float kSlowDownSeconds = 3;

}  // namespace

bool WheelController::IsAvailable() const {
  return _wheel && _wheel->HasFurniture();
}

void WheelController::IncreaseCount() {
  ++_hamstersCount;
  StopRoutine(_slowDown);
}

void WheelController::DecreaseCount() {
  if (--_hamstersCount > 0) return;
  StopRoutine(_slowDown);
  _slowDown = StartRoutine(SlowDownCoroutine());
}

// Each call adds its own step, so two running hamsters turn the wheel twice as fast.
void WheelController::Turn() {
  Rotate(_turnSpeed * engine::Time::Delta());
}

void WheelController::Rotate(float degrees) {
  if (!_rotator) return;
  _rotator->SetLocalRotation(_rotator->LocalRotation() * engine::Quat::Euler({0, 0, degrees}));
}

engine::Routine WheelController::SlowDownCoroutine() {
  for (float elapsed = 0; elapsed < kSlowDownSeconds;) {
    elapsed += engine::Time::Delta();
    // The speed falls in a straight line: with 360 degrees a second, 180 are left after 1.5 of the
    // 3 seconds.
    Rotate(_turnSpeed * (1 - engine::Clamp01(elapsed / kSlowDownSeconds)) * engine::Time::Delta());
    co_await engine::NextFrame();
  }
}

}  // namespace sim
