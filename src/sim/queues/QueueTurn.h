#pragma once

#include "engine/core/BoundEvent.h"
#include "engine/core/Component.h"

// What happens during a turn at the head of a queue. A queue names up to one of each kind.
namespace sim {

class HamsterAnimator;
class NavigationControllerBase;

// Plays a state of the hamster that the navigator moves, once its look is loaded.
void Play(NavigationControllerBase* navigator, void (HamsterAnimator::*state)());
// 1 right, -1 left.
void Face(NavigationControllerBase* navigator, int direction);

class QueueTurnStartedAction : public engine::Component {
 public:
  virtual void OnTurnStarted(NavigationControllerBase* navigator) { _turnStarted.Invoke(); }

 protected:
  ENGINE_DESCRIBED(QueueTurnStartedAction);
  engine::BoundEvent<> _turnStarted;
};

class QueueTurnValidator : public engine::Component {
 public:
  // Polled until the turn is complete.
  virtual bool ValidateTurnCompleted(NavigationControllerBase* navigator) = 0;
  // At the end of each turn, also of one whose occupant vanished.
  virtual void ResetValidator() = 0;
};

class QueueTurnCompletedAction : public engine::Component {
 public:
  engine::BoundEvent<> TurnCompleted;

  virtual void OnTurnCompleted(NavigationControllerBase* navigator) { TurnCompleted.Invoke(); }
};

class QueueActionCompletedValidator : public engine::Component {
 public:
  // Polled until what the completed turn set off is over.
  virtual bool OnValidateActionCompleted(NavigationControllerBase* navigator) = 0;
};

}  // namespace sim
