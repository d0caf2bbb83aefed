/*
 * Greets a guest at the desk, holds the turn until it may go on, then adds the guest to a room's
 * queue. The validator is polled, and a tap on the balloon only sets a flag for the next poll to
 * read. Completion looks at the rooms afresh, so a guest let through for the extra zones goes on
 * by GuestCompletedZone.
 */
#include "sim/queues/ReceptionTurn.h"

#include "inn/HotelController.h"
#include "inn/catalog/CharacterData.h"
#include "sim/guests/NormalGuestHolder.h"
#include "sim/queues/LocationQueue.h"
#include "sim/queues/QueueSelector.h"

namespace sim {

ENGINE_TYPE(ReceptionTurnStartedAction) {
  type.Base<QueueTurnStartedAction>();
}
ENGINE_TYPE(ReceptionTurnValidator) {
  type.Base<QueueTurnValidator>();
  ENGINE_FIELDS(_receptionist, _balloon);
  ENGINE_METHODS(OnBalloonClicked);
}
ENGINE_TYPE(ReceptionTurnCompletedAction) {
  type.Base<QueueTurnCompletedAction>();
}

void ReceptionTurnStartedAction::OnTurnStarted(NavigationControllerBase* navigator) {
  _turnStarted.Invoke();
  Play(navigator, &HamsterAnimator::TransitionToHi);
}

bool ReceptionTurnValidator::ValidateTurnCompleted(NavigationControllerBase* navigator) {
  auto* hotel = inn::HotelController::Instance();
  if (hotel->Rooms()->HasCapacity()) {
    bool complete = _accepted || IsReceptionistWorking();
    ShowBalloon(!complete);
    return complete;
  }
  // With the rooms full, acceptance does not matter: only a normal guest who wants other zones,
  // while some are available, may leave the desk.
  auto* guest = navigator->Get<NormalGuestHolder>();
  if (!hotel->HasAvailableExtraZones() || !guest || !guest->ShouldVisitOtherZones()) return false;
  ShowBalloon(false);
  return true;
}

void ReceptionTurnValidator::ResetValidator() {
  // An acceptance counts for one turn; kept, it would let the next guest through without a tap.
  _accepted = false;
  ShowBalloon(false);
}

void ReceptionTurnValidator::OnBalloonClicked() {
  _accepted = true;
  ShowBalloon(false);
}

bool ReceptionTurnValidator::IsReceptionistWorking() const {
  return _receptionist && _receptionist->UnlockData().IsUnlocked() &&
         _receptionist->UseData().IsInUse();
}

void ReceptionTurnValidator::ShowBalloon(bool shown) {
  if (_balloon) _balloon->SetActive(shown);
}

void ReceptionTurnCompletedAction::OnTurnCompleted(NavigationControllerBase* navigator) {
  auto* hotel = inn::HotelController::Instance();
  QueueSelector* rooms = hotel->Rooms();
  // Capacity is asked first because GetRandomLocationQueue also answers while the group is closed.
  LocationQueue* room = rooms->HasCapacity() ? rooms->GetRandomLocationQueue() : nullptr;
  if (!room) {
    hotel->GuestCompletedZone(navigator);
    return;
  }
  TurnCompleted.Invoke();
  room->AddToQueue(navigator);
  Play(navigator, &HamsterAnimator::TransitionToHappy);
}

}  // namespace sim
