#pragma once

#include "engine/core/Math.h"
#include "sim/queues/QueueTurn.h"

// A guest's stay at one of the places of a room.
namespace sim {

class Area;
class NormalGuestHolder;
class RoomController;
class WheelController;

// The guest walks to its place on the floor and orders.
class RoomTurnStartedAction : public QueueTurnStartedAction {
 public:
  void OnTurnStarted(NavigationControllerBase* navigator) override;
  void OnTargetPointReached(NavigationControllerBase* navigator);
  // It was sent elsewhere or hidden on its way.
  void OnMovementStopped(NavigationControllerBase*) { Forget(); }
  // It has not got there yet.
  bool IsExpecting(NavigationControllerBase* navigator) const { return _expected == navigator; }

 private:
  ENGINE_DESCRIBED(RoomTurnStartedAction);
  void Forget() {
    _ofExpected.End();
    _expected = nullptr;
  }

  engine::Ref<Area> _roomFloor;
  engine::Ref<engine::SceneObject> _turnPosition;
  engine::Vec2 _dispersion{1, 1};
  engine::Ref<NavigationControllerBase> _expected;
  engine::Listening _ofExpected;
};

// Once the guest has been served it runs in the wheel or sleeps.
class RoomTurnValidator : public QueueTurnValidator {
 public:
  bool ValidateTurnCompleted(NavigationControllerBase* navigator) override;
  void ResetValidator() override;

  void OnWheelReached(NavigationControllerBase* navigator);
  void OnBedReached(NavigationControllerBase* navigator);
  void OnRoomFloorReached(NavigationControllerBase* navigator);

 private:
  ENGINE_DESCRIBED(RoomTurnValidator);
  using Arrival = void (RoomTurnValidator::*)(NavigationControllerBase*);

  engine::Routine WheelCoroutine();
  engine::Routine SleepCoroutine();
  engine::Routine FoodToGoCoroutine();
  bool IsUpset() const;
  void WalkTo(Area* area, Arrival arrival, bool usePoint = false, engine::Vec2 point = {});
  void Arrive() {
    _ofWalk.End();
    _onTarget = true;
  }
  void LeaveWheel();

  engine::Ref<WheelController> _wheel;
  engine::Ref<Area> _bedArea;
  engine::Ref<Area> _roomFloorArea;
  int _direction = 1;  // asleep: 1 right, -1 left

  bool _isUsingRoom = false;
  bool _useCompleted = false;
  bool _onTarget = false;
  bool _isInWheel = false;
  engine::Ref<NavigationControllerBase> _occupant;
  engine::Ref<NormalGuestHolder> _currentGuest;  // none for other visitors, who only sleep
  engine::Listening _ofWalk;
};

// The guest pays, leaves dirt and goes on.
class RoomTurnCompletedAction : public QueueTurnCompletedAction {
 public:
  void OnTurnCompleted(NavigationControllerBase* navigator) override;

 private:
  ENGINE_DESCRIBED(RoomTurnCompletedAction);
  engine::Ref<RoomController> _room;
  int _dropsLimit = 20;
};

}  // namespace sim
