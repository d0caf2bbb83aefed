#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"
#include "engine/motion/Curve.h"

namespace sim {

// An animal that idles, then glides to another spot of its corner, or to whomever it follows.
class CapibaraBehavior final : public engine::Component {
 public:
  enum class MovementState { Idle, Moving };

  void OnStart() override;
  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(CapibaraBehavior);
  engine::Routine Wander();
  engine::Vec2 ChooseTarget() const;
  void SetOff();
  void Glide();

  float _speed = 1;
  engine::Curve _movementCurve;  // the share of the way by the share of the time
  float _minIdleDuration = 2, _maxIdleDuration = 6;
  engine::Ref<engine::SceneObject> _targetFollow;
  engine::Ref<engine::SceneObject> _minBounds, _maxBounds;  // corners of its place
  MovementState _movementState = MovementState::Idle;
  engine::Vec3 _originalPosition;
  engine::Vec2 _targetPosition;
  float _movementDuration = 0;
  float _idleWaitTarget = 0;
  float _elapsed = 0;
  bool _isInitialized = false;
};

}  // namespace sim
