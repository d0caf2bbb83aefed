/*
 * Lets an animal alternate between waiting and gliding to a new spot. One endless routine takes a
 * step per frame, chosen by _movementState. Both phases measure their time in _elapsed, so each
 * change of phase sets it back to zero. OnEnable does nothing until OnStart has placed the animal
 * and calls it again.
 */
#include "sim/scenery/CapibaraBehavior.h"

#include "engine/core/Random.h"
#include "engine/core/SceneObject.h"
#include "engine/core/Time.h"

namespace sim {

using engine::Random;
using engine::Vec2;

ENGINE_TYPE(CapibaraBehavior) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_speed, _movementCurve, _minIdleDuration, _maxIdleDuration, _targetFollow,
                _minBounds, _maxBounds);
}

constexpr int kLongestFirstIdle = 4;

void CapibaraBehavior::OnStart() {
  Owner()->SetPosition({ChooseTarget(), 0});
  _isInitialized = true;
  OnEnable();
}

void CapibaraBehavior::OnEnable() {
  if (!_isInitialized) return;
  _idleWaitTarget = static_cast<float>(Random::Range(0, kLongestFirstIdle + 1));
  // _movementState and _elapsed are left as they are, so a glide that was under way goes on.
  StartRoutine(Wander());
}

Vec2 CapibaraBehavior::ChooseTarget() const {
  if (_targetFollow) return _targetFollow->Position().XY();
  engine::Vec3 low = _minBounds->Position(), high = _maxBounds->Position();
  return {Random::Range(low.x, high.x), Random::Range(low.y, high.y)};
}

engine::Routine CapibaraBehavior::Wander() {
  while (true) {
    if (_movementState == MovementState::Moving) {
      Glide();
    } else if (_elapsed < _idleWaitTarget) {
      _elapsed += engine::Time::Delta();
    } else {
      SetOff();
    }
    co_await engine::NextFrame();
  }
}

void CapibaraBehavior::SetOff() {
  _elapsed = 0;
  _originalPosition = Owner()->Position();
  _targetPosition = ChooseTarget();
  // A way of 6 at speed 1.5 takes 4 seconds. If the target is where the animal stands, the
  // duration is 0 and Glide goes straight to idling without dividing by it.
  _movementDuration = Distance(_originalPosition.XY(), _targetPosition) / _speed;
  float side = _targetPosition.x < _originalPosition.x ? -1.0f : 1.0f;
  Owner()->SetLocalScale({side, 1, 1});
  _movementState = MovementState::Moving;
}

void CapibaraBehavior::Glide() {
  if (_elapsed < _movementDuration) {
    float way = _movementCurve.Evaluate(_elapsed / _movementDuration);
    Vec2 from = _originalPosition.XY();
    // The height fades out along the way: from z 2, at a share of 0.75, it is 0.5.
    Owner()->SetPosition({from + (_targetPosition - from) * way, _originalPosition.z * (1 - way)});
    _elapsed += engine::Time::Delta();
    return;
  }
  _elapsed = 0;
  _idleWaitTarget = Random::Range(_minIdleDuration, _maxIdleDuration);
  _movementState = MovementState::Idle;
}

}  // namespace sim
