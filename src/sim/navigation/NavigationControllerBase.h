#pragma once

#include <deque>
#include <string_view>

#include "engine/core/BoundEvent.h"
#include "engine/core/Component.h"
#include "inn/Simulation.h"
#include "sim/navigation/TargetPoint.h"

namespace sim {

// Moves its object from area to area. Derived kinds tell how one stop is reached.
class NavigationControllerBase : public engine::Component, public inn::INavigator {
 public:
  engine::BoundEvent<NavigationControllerBase*> CurrentAreaChanged;
  // The whole way is done; a listener may start the next walk.
  engine::BoundEvent<NavigationControllerBase*> TargetPointReached;
  engine::BoundEvent<NavigationControllerBase*> MovementStopped;

  void OnDisable() override { StopMovement(); }

  // Walks to the area, and in it to the nearest place to `targetPoint` when `usePoint` is set.
  // Someone who is on the way already goes there afterwards. Without a way, `forceReach` goes
  // straight there. `clearPath` drops the rest of the way, not the stop being walked to:
  // call `StopMovement` first to turn round at once.
  void MoveToPoint(Area* target, bool usePoint = false, engine::Vec2 targetPoint = {},
                   bool forceReach = true, bool clearPath = false);
  // Forgets the way and all that should follow. The current area stays.
  void StopMovement();
  void MoveToExit() override;

  Area* CurrentArea() const { return _currentWalkableArea; }
  // Places the navigator; it does not move the object.
  void SetCurrentArea(Area* area);
  Area* PreviousArea() const { return _previousArea; }
  bool IsMoving() const { return _isMoving; }
  float MovementSpeed() const { return _movementSpeed; }  // units a second
  void SetMovementSpeed(float speed) { _movementSpeed = speed; }

 protected:
  // Reaches one stop.
  virtual engine::Routine OnTargetPointDequeued(TargetPoint point) = 0;
  // The walk was broken off; nobody has heard of it yet.
  virtual void OnStopped() {}

  // Grows with every stop of the movement. A routine that raised an event ends when it has changed:
  // somebody sent the navigator elsewhere meanwhile.
  uint32_t Walk() const { return _walk; }
  const std::deque<TargetPoint>& CurrentPath() const { return _currentPath; }
  engine::Vec2 Place() const { return Owner()->Position().XY(); }

 private:
  ENGINE_DESCRIBED(NavigationControllerBase);
  engine::Routine Navigate();
  void Log(std::string_view text, const Area* area = nullptr) const;

  float _movementSpeed = 2.5f;
  float _waitBetweenDestinations = 0.3f;
  engine::Ref<Area> _previousArea, _currentWalkableArea;
  std::deque<TargetPoint> _currentPath;
  std::deque<TargetPoint> _targetDestinations;
  bool _isMoving = false;
  uint32_t _walk = 0;
  bool _shouldLog = false;
};

}  // namespace sim
