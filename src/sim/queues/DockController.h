#pragma once

#include "sim/queues/QueueTurn.h"

namespace sim {

class Area;
class LocationQueue;

class DockController : public engine::Component {
 public:
  // Where passengers jump to.
  Area* WalkArea() const { return _walkArea; }
  // Where empty boats go.
  Area* OutsideArea() const { return _outsideArea; }

 private:
  ENGINE_DESCRIBED(DockController);
  engine::Ref<Area> _walkArea;
  engine::Ref<Area> _outsideArea;
};

// A boat's turn at the dock. It lands when its passenger is aboard and the reception has room.
class BoatQueueTurnValidator : public QueueTurnValidator {
 public:
  bool ValidateTurnCompleted(NavigationControllerBase* navigator) override;
  void ResetValidator() override {}

 private:
  ENGINE_DESCRIBED(BoatQueueTurnValidator);
  engine::Ref<LocationQueue> _receptionQueue;
};

class DockTurnCompleted : public QueueTurnCompletedAction {
 public:
  void OnTurnCompleted(NavigationControllerBase* navigator) override;

 private:
  ENGINE_DESCRIBED(DockTurnCompleted);
  engine::Ref<LocationQueue> _receptionQueue;
  engine::Ref<DockController> _dock;
};

// Sends the empty boat away.
class DockActionValidator : public QueueActionCompletedValidator {
 public:
  bool OnValidateActionCompleted(NavigationControllerBase* navigator) override;

 private:
  ENGINE_DESCRIBED(DockActionValidator);
  engine::Ref<DockController> _dock;
};

}  // namespace sim
