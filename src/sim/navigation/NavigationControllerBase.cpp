/*
 * Walks a path of areas stop by stop: `MoveToPoint` asks the path finder for the areas and starts
 * `Navigate`, which awaits the derived class for each stop. A destination given during a walk
 * waits in a queue of its own. `StopMovement` raises a counter, and a routine that remembers the
 * old value ends when it sees the change.
 */
#include "sim/navigation/NavigationControllerBase.h"

#include "engine/platform/Log.h"
#include "inn/HotelController.h"
#include "sim/navigation/AStarPathfinding.h"

namespace sim {

ENGINE_TYPE(NavigationControllerBase) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(CurrentAreaChanged, TargetPointReached, MovementStopped, _movementSpeed,
                _waitBetweenDestinations, _currentWalkableArea, _shouldLog);
  ENGINE_METHODS(StopMovement);
}

void NavigationControllerBase::Log(std::string_view text, const Area* area) const {
  if (!_shouldLog) return;
  engine::Log::Error(std::string(text) + (area ? area->Name() : ""));
}

void NavigationControllerBase::SetCurrentArea(Area* area) {
  Area* old = _currentWalkableArea;
  if (area == old) return;
  if (old) old->RemoveVisitant(this);
  _previousArea = old;
  _currentWalkableArea = area;
  if (area) area->AddVisitant(this);
  // Raised last, so that a listener finds the visitors and the previous area up to date.
  CurrentAreaChanged.Invoke(this);
}

void NavigationControllerBase::MoveToPoint(Area* target, bool usePoint, engine::Vec2 targetPoint,
                                           bool forceReach, bool clearPath) {
  if (!target) return;
  if (clearPath) {
    Log("Clearing path");
    _currentPath.clear();
  }
  // With `clearPath` the running walk finds its path empty after the present stop, reports its
  // arrival, waits, and then takes this destination.
  if (_isMoving) {
    Log("Enqueuing Destination: ", target);
    _targetDestinations.emplace_back(target, usePoint, targetPoint);
    return;
  }
  if (!IsActiveAndEnabled()) {
    Log("Object inactive trying to move");
    return;
  }
  Log("New movement coroutine");
  std::vector<Area*> path = AStarPathfinding::FindPath(_currentWalkableArea, target);
  if (path.empty() && !forceReach) return;
  if (path.empty()) path.push_back(target);
  for (Area* area : path) {
    Log("Building path: ", area);
    _currentPath.emplace_back(area);
  }
  if (usePoint) _currentPath.back().SetTargetPosition(targetPoint);
  _isMoving = true;
  StartRoutine(Navigate());
}

engine::Routine NavigationControllerBase::Navigate() {
  Log("Starting navigation");
  const uint32_t walk = _walk;
  while (!_currentPath.empty()) {
    TargetPoint point = _currentPath.front();
    // Taken off before it is walked to, so the front of the path is the stop after it, which
    // derived classes look at.
    _currentPath.pop_front();
    Log("Dequeuing point: ", point.TargetArea);
    co_await OnTargetPointDequeued(point);
    if (walk != _walk) co_return;
  }
  Log("Target reached");
  // Cleared before the event, or a walk started by a listener would only be queued.
  _isMoving = false;
  TargetPointReached.Invoke(this);
  co_await engine::Seconds(_waitBetweenDestinations);
  if (_targetDestinations.empty()) co_return;
  TargetPoint next = _targetDestinations.front();
  _targetDestinations.pop_front();
  Log("Dequeuing Destination: ", next.TargetArea);
  MoveToPoint(next.TargetArea, next.UseTargetPosition, next.ClampedTargetPosition);
}

void NavigationControllerBase::StopMovement() {
  Log("Stopping movement");
  ++_walk;
  _currentPath.clear();
  _targetDestinations.clear();
  StopAllRoutines();
  _isMoving = false;
  OnStopped();
  MovementStopped.Invoke(this);
}

void NavigationControllerBase::MoveToExit() {
  // Without the stop the exit would be queued behind the present walk.
  StopMovement();
  MoveToPoint(inn::HotelController::Instance()->ExiteArea(), false, {}, true, true);
}

}  // namespace sim
