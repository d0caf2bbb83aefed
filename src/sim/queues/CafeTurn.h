#pragma once

#include "sim/queues/QueueTurn.h"

// A guest's turns in a cafe: first at the counter, then at a table or a rail.
namespace sim {

class HamsterController;
class NormalGuestHolder;

class CafeFoodTurnStartedAction : public QueueTurnStartedAction {
 public:
  void OnTurnStarted(NavigationControllerBase* navigator) override;

 private:
  engine::Routine GreetCoroutine(engine::Ref<NavigationControllerBase> navigator);
};

// Hands out the food and looks for a place to eat it.
class CafeFoodTurnCompletedAction : public QueueTurnCompletedAction {
 public:
  void OnTurnCompleted(NavigationControllerBase* navigator) override;

 private:
  ENGINE_DESCRIBED(CafeFoodTurnCompletedAction);
  engine::Ref<HamsterController> _bartender;
};

class TableTurnStartedAction : public QueueTurnStartedAction {
 public:
  void OnTurnStarted(NavigationControllerBase* navigator) override;

 private:
  ENGINE_DESCRIBED(TableTurnStartedAction);
  engine::Routine FaceCoroutine(engine::Ref<NavigationControllerBase> navigator);

  int _direction = 1;  // 1 right, -1 left
};

// Complete once the guest has eaten.
class TableTurnValidator : public QueueTurnValidator {
 public:
  bool ValidateTurnCompleted(NavigationControllerBase* navigator) override;
  void ResetValidator() override { _currentGuest = nullptr; }

 private:
  engine::Ref<NormalGuestHolder> _currentGuest;
};

class CafeRailTurnCompletedAction : public QueueTurnCompletedAction {
 public:
  void OnTurnCompleted(NavigationControllerBase* navigator) override;
};

}  // namespace sim
