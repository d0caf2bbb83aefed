/*
 * Takes a boat through its turn at the head of a LocationQueue. The boat waits until the reception
 * has room, lets its passenger off, and keeps the first place until it is empty or done
 * disembarking; then it is sent to the outside area.
 */
#include "sim/queues/DockController.h"

#include "sim/navigation/Area.h"
#include "sim/navigation/NavigationControllerBase.h"
#include "sim/queues/BoatHolder.h"
#include "sim/queues/LocationQueue.h"

namespace sim {

ENGINE_TYPE(DockController) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_walkArea, _outsideArea);
}
ENGINE_TYPE(BoatQueueTurnValidator) {
  type.Base<QueueTurnValidator>();
  ENGINE_FIELDS(_receptionQueue);
}
ENGINE_TYPE(DockTurnCompleted) {
  type.Base<QueueTurnCompletedAction>();
  ENGINE_FIELDS(_receptionQueue, _dock);
}
ENGINE_TYPE(DockActionValidator) {
  type.Base<QueueActionCompletedValidator>();
  ENGINE_FIELDS(_dock);
}

bool BoatQueueTurnValidator::ValidateTurnCompleted(NavigationControllerBase*) {
  return _receptionQueue->HasCapacity();
}

void DockTurnCompleted::OnTurnCompleted(NavigationControllerBase* navigator) {
  auto* boat = navigator->Get<BoatHolder>();
  if (boat && _receptionQueue->HasCapacity()) boat->DisembarkPassenger(_dock);
}

bool DockActionValidator::OnValidateActionCompleted(NavigationControllerBase* navigator) {
  auto* boat = navigator->Get<BoatHolder>();
  // True frees the place, so a navigator without a BoatHolder can't block the queue.
  if (!boat) return true;
  if (!boat->IsDisembarkCompleted() && !boat->IsEmpty()) return false;
  engine::Vec3 away = _dock->OutsideArea()->Owner()->Position();
  // This method is polled and returning true ends the polling, so Leave is called once a turn.
  boat->Leave(away.x, away.y);
  return true;
}

}  // namespace sim
