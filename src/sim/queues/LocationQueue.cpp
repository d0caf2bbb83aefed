/*
 * Keeps navigators in a row of places and runs the turn of the one at the front. _queueSpots and
 * _queuePoints share their indices: a spot says who has the point. AddToQueue starts
 * ServeCoroutine when none is running, and that goes on until the row is empty. A turn passes
 * through Arriving, Started and Completed, calling the plugged actions and validators, before
 * ReleaseHead moves the others up. The phase lives in _turn, not in the coroutine, so OnEnable can
 * resume a half-finished turn.
 */
#include "sim/queues/LocationQueue.h"

#include <algorithm>

#include "engine/platform/Log.h"
#include "sim/navigation/NavigationControllerBase.h"
#include "toolkit/core/Extensions.h"

namespace sim {

ENGINE_TYPE(LocationQueue) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_isAvailable, _turnDuration, _refreshRate, _approximationTolerance,
                _turnStartedAction, _turnValidator, _turnCompletedAction, _actionCompletedValidator,
                _queuePoints, QueueChanged);
  ENGINE_METHODS(SetIsAvailable);
}

void LocationQueue::OnCreate() {
  _queueSpots.resize(_queuePoints.size());
  for (TargetPoint& point : _queuePoints) {
    if (point.UseTargetPosition) point.SetTargetPosition(point.ClampedTargetPosition);
  }
}

void LocationQueue::OnEnable() {
  if (_queueSize > 0) _turnRoutine = StartRoutine(ResumeCoroutine());
}

bool LocationQueue::AddToQueue(NavigationControllerBase* navigator) {
  if (!navigator || !navigator->Owner()->IsActive()) {
    engine::Log::Error("Trying to add a disabled object to queue");
    return false;
  }
  int spot = GetEmptySpot();
  if (spot < 0) return false;
  _queueSpots[static_cast<size_t>(spot)] = navigator;
  ++_queueSize;
  navigator->StopMovement();
  SendTo(navigator, static_cast<size_t>(spot));
  // A queue that is switched off still takes navigators; OnEnable starts serving them later.
  if (!_turnRoutine.IsRunning() && IsActiveAndEnabled()) {
    _turnRoutine = StartRoutine(ServeCoroutine());
  }
  QueueChanged.Invoke(_queueSize);
  return true;
}

void LocationQueue::SendTo(NavigationControllerBase* navigator, size_t spot) {
  const TargetPoint& point = _queuePoints[spot];
  engine::Vec2 place = point.GetTargetPoint(navigator->Owner()->Position().XY());
  navigator->MoveToPoint(point.TargetArea, point.UseTargetPosition, place, true, true);
}

NavigationControllerBase* LocationQueue::GetFirstSpot() const {
  return _queueSpots.empty() ? nullptr : Head();
}

Area* LocationQueue::GetFirstSpotTargetArea() const {
  return _queuePoints.empty() ? nullptr : _queuePoints.front().TargetArea.Get();
}

int LocationQueue::GetEmptySpot() const {
  // WasSet rather than a null test: the place of a destroyed navigator stays taken until
  // ReleaseHead.
  auto free = std::ranges::find_if(_queueSpots, [](const auto& spot) { return !spot.WasSet(); });
  return free == _queueSpots.end() ? -1 : static_cast<int>(free - _queueSpots.begin());
}

int LocationQueue::GetMaxCapacity() const {
  return _isAvailable ? static_cast<int>(_queueSpots.size()) : 0;
}

int LocationQueue::GetAvailableCapacity() const {
  return _isAvailable ? GetMaxCapacity() - _queueSize : 0;
}

// False also for a head that was destroyed; the waits in ServeCoroutine then end, and the turn
// runs out without calling the remaining actions.
bool LocationQueue::IsHeadActive() const {
  return Head() && Head()->Owner()->IsActive();
}

bool LocationQueue::HasHeadArrived() const {
  return Head()->CurrentArea() == _queuePoints.front().TargetArea;
}

engine::Routine LocationQueue::ResumeCoroutine() {
  // The plugged components are switched on by then. What theirs were doing is lost.
  co_await engine::NextFrame();
  // Only in Started can the validator hold state from this turn: before that it hasn't been asked,
  // and by Completed it has been reset.
  if (_turn == Turn::Started && _turnValidator) _turnValidator->ResetValidator();
  co_await ServeCoroutine();
}

engine::Routine LocationQueue::ServeCoroutine() {
  const engine::Seconds poll(_refreshRate);
  while (_queueSize > 0) {
    if (!_queueSpots.front().WasSet()) {
      co_await poll;
      continue;
    }
    if (_turn == Turn::Arriving) {
      while (IsHeadActive() && !HasHeadArrived()) co_await poll;
      if (IsHeadActive()) {
        // Worked out once the head is in the right area, because the point depends on where it
        // stands.
        engine::Vec2 place = _queuePoints.front().GetTargetPoint(Head()->Owner()->Position().XY());
        while (IsHeadActive() &&
               !toolkit::Extensions::IsApproximatedTo(
                   Head()->Owner()->Position(), engine::Vec3(place), _approximationTolerance)) {
          co_await poll;
        }
      }
      // Set before the action, so that a queue switched off from here on resumes at the validator
      // and doesn't start the turn twice; the rest of _turnDuration is then skipped.
      _turn = Turn::Started;
      if (IsHeadActive() && _turnStartedAction) _turnStartedAction->OnTurnStarted(Head());
      co_await engine::Seconds(_turnDuration);
    }
    if (_turn == Turn::Started) {
      if (_turnValidator) {
        while (IsHeadActive() && !_turnValidator->ValidateTurnCompleted(Head())) co_await poll;
        _turnValidator->ResetValidator();
      }
      // Again ahead of the action, so a resumed turn doesn't complete twice.
      _turn = Turn::Completed;
      if (IsHeadActive() && _turnCompletedAction) _turnCompletedAction->OnTurnCompleted(Head());
    }
    if (_actionCompletedValidator) {
      while (IsHeadActive() && !_actionCompletedValidator->OnValidateActionCompleted(Head())) {
        co_await poll;
      }
    }
    ReleaseHead();
    co_await poll;
  }
}

void LocationQueue::ReleaseHead() {
  _turn = Turn::Arriving;
  --_queueSize;
  _queueSpots.front() = nullptr;
  // [A, B, C, empty] becomes [B, C, empty, empty]; a destroyed navigator moves up too, but only a
  // living one is sent to its new point.
  for (size_t i = 1; i < _queueSpots.size(); ++i) {
    if (!_queueSpots[i].WasSet()) continue;
    _queueSpots[i - 1] = _queueSpots[i];
    _queueSpots[i] = nullptr;
    if (NavigationControllerBase* moving = _queueSpots[i - 1]) SendTo(moving, i - 1);
  }
  // Raised last, when spots and count agree, as a listener may add to the queue right here.
  QueueChanged.Invoke(_queueSize);
}

}  // namespace sim
