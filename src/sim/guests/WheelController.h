#pragma once

#include "engine/core/Component.h"

namespace sim {

class Area;
class FurnitureHolder;

// The hamster wheel of a room.
class WheelController : public engine::Component {
 public:
  // The player has placed one.
  bool IsAvailable() const;
  Area* WheelArea() const { return _wheelArea; }
  void IncreaseCount();
  // The wheel runs out once the last hamster has left it.
  void DecreaseCount();
  // Each running hamster calls it once a frame.
  void Turn();
  int HamstersCount() const { return _hamstersCount; }

 private:
  ENGINE_DESCRIBED(WheelController);
  engine::Routine SlowDownCoroutine();
  void Rotate(float degrees);

  engine::Ref<Area> _wheelArea;
  engine::Ref<FurnitureHolder> _wheel;
  engine::Ref<engine::SceneObject> _rotator;
  float _turnSpeed = 360;  // degrees a second
  int _hamstersCount = 0;
  engine::RoutineHandle _slowDown;
};

}  // namespace sim
