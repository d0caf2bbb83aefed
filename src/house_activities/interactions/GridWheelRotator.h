#pragma once

#include "engine/core/Component.h"

namespace house_activities {

// Turns a wheel while hamsters run in it, and lets it run out after them.
class GridWheelRotator : public engine::Component {
 public:
  void Initialize(engine::SceneObject* target) { _rotator = target; }
  // 1 right, -1 left.
  void SetDirection(int direction) { _currentDirection = direction; }
  void IncreaseCount();
  void DecreaseCount();
  int HamstersCount() const { return _hamstersCount; }

  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(GridWheelRotator);
  engine::Routine Turning();
  engine::Routine Stopping();
  void Rotate(float degrees);

  engine::Ref<engine::SceneObject> _rotator;
  float _turnSpeed = 220;  // degrees a second
  int _currentDirection = 1;
  int _hamstersCount = 0;
};

}  // namespace house_activities
