/*
 * Registers the component types for the steps of a queue turn and gives those steps two helpers
 * that reach a guest's look through its navigator.
 */
#include "sim/queues/QueueTurn.h"

#include "sim/visuals/GuestHolder.h"

namespace sim {

ENGINE_TYPE(QueueTurnStartedAction) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_turnStarted);
}
ENGINE_TYPE(QueueTurnValidator) {
  type.Base<engine::Component>();
}
ENGINE_TYPE(QueueTurnCompletedAction) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(TurnCompleted);
}
ENGINE_TYPE(QueueActionCompletedValidator) {
  type.Base<engine::Component>();
}

// Without a navigator, a GuestHolder or a loaded animator nothing happens, and the state is not
// played later.
void Play(NavigationControllerBase* navigator, void (HamsterAnimator::*state)()) {
  auto* guest = navigator ? navigator->Get<GuestHolder>() : nullptr;
  if (HamsterAnimator* animator = guest ? guest->Animator() : nullptr) (animator->*state)();
}

void Face(NavigationControllerBase* navigator, int direction) {
  if (auto* guest = navigator ? navigator->Get<GuestHolder>() : nullptr) {
    guest->SetDirection(direction);
  }
}

}  // namespace sim
