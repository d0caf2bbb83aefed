/*
 * Turns a wheel evenly while the count is above zero and slows it to a halt once the count falls
 * to zero. A change of the count that starts a routine stops the old one first, so their turns
 * don't add up. Both routines move the wheel through Rotate, frame by frame.
 */
#include "house_activities/interactions/GridWheelRotator.h"

#include "engine/core/Time.h"

namespace house_activities {

using engine::Time;

ENGINE_TYPE(GridWheelRotator) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_rotator, _turnSpeed);
}

namespace {

constexpr float kStopSeconds = 3;

}  // namespace

void GridWheelRotator::OnEnable() {
  if (_hamstersCount > 0) StartRoutine(Turning());
}

void GridWheelRotator::IncreaseCount() {
  ++_hamstersCount;
  StopAllRoutines();
  StartRoutine(Turning());
}

void GridWheelRotator::DecreaseCount() {
  if (_hamstersCount < 1) return;
  if (--_hamstersCount > 0) return;
  StopAllRoutines();
  StartRoutine(Stopping());
}

void GridWheelRotator::Rotate(float degrees) {
  if (!_rotator) return;
  // A mirrored item would turn the other way.
  if (Owner()->WorldMatrix().m[0] < 0) degrees = -degrees;
  _rotator->SetLocalRotation(_rotator->LocalRotation() * engine::Quat::Euler({0, 0, degrees}));
}

engine::Routine GridWheelRotator::Turning() {
  while (_hamstersCount > 0) {
    // With 220 degrees a second and direction 1, a frame of 0.1 seconds turns the wheel by -22
    // degrees.
    Rotate(_turnSpeed * static_cast<float>(-_currentDirection) * Time::Delta());
    co_await engine::NextFrame();
  }
}

engine::Routine GridWheelRotator::Stopping() {
  const float speed = _turnSpeed * static_cast<float>(-_currentDirection);
  for (float elapsed = 0; elapsed < kStopSeconds;) {
    elapsed += Time::Delta();
    // After 1.5 of the 3 seconds half the speed is left. The clamp keeps a long last frame from
    // turning the wheel backwards.
    Rotate(speed * (1 - engine::Clamp01(elapsed / kStopSeconds)) * Time::Delta());
    co_await engine::NextFrame();
  }
}

}  // namespace house_activities
