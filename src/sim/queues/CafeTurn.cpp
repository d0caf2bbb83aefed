/*
 * Runs what happens at the turns of the cafe's queues: a greeting, a food request, the meal, and
 * at last the payment and the way on. The actions get the navigator whose turn it is, and look for
 * a `NormalGuestHolder` on it for the food, the meal and the payment. The guest itself carries the
 * state from turn to turn, and the table's validator reads it to tell when the meal is over.
 */
#include "sim/queues/CafeTurn.h"

#include "engine/platform/Log.h"
#include "inn/HotelController.h"
#include "sim/guests/FoodServiceController.h"
#include "sim/guests/NormalGuestHolder.h"
#include "sim/guests/ZoneController.h"

namespace sim {

ENGINE_TYPE(CafeFoodTurnStartedAction) {
  type.Base<QueueTurnStartedAction>();
}
ENGINE_TYPE(CafeFoodTurnCompletedAction) {
  type.Base<QueueTurnCompletedAction>();
  ENGINE_FIELDS(_bartender);
}
ENGINE_TYPE(TableTurnStartedAction) {
  type.Base<QueueTurnStartedAction>();
  ENGINE_FIELDS(_direction);
}
ENGINE_TYPE(TableTurnValidator) {
  type.Base<QueueTurnValidator>();
}
ENGINE_TYPE(CafeRailTurnCompletedAction) {
  type.Base<QueueTurnCompletedAction>();
}

namespace {

constexpr float kSecondsBeforeFacing = 0.1f;

}  // namespace

void CafeFoodTurnStartedAction::OnTurnStarted(NavigationControllerBase* navigator) {
  _turnStarted.Invoke();
  StartRoutine(GreetCoroutine(navigator));
}

engine::Routine CafeFoodTurnStartedAction::GreetCoroutine(
    engine::Ref<NavigationControllerBase> navigator) {
  co_await engine::Seconds(kSecondsBeforeFacing);
  Face(navigator, -1);
  Play(navigator, &HamsterAnimator::TransitionToHi);
}

void CafeFoodTurnCompletedAction::OnTurnCompleted(NavigationControllerBase* navigator) {
  TurnCompleted.Invoke();
  if (_bartender && _bartender->Animator()) _bartender->Animator()->TransitionToHi();

  auto* hotel = inn::HotelController::Instance();
  auto* guest = navigator->Get<NormalGuestHolder>();
  ZoneController* zone = guest ? guest->GuestZone() : nullptr;
  // Set before the branches below, so the guest has its food when it starts to eat.
  if (guest) guest->SetFoodRequest(hotel->FoodServiceController()->GetCafeFood());
  // A navigator without a normal guest has no zone either and leaves here, so `guest` is set in
  // the other branch.
  if (!zone) {
    engine::Log::Error("FIX: No zone available");
    hotel->SendGuestToExit(navigator);
  } else if (!zone->AddGuestToRest(guest)) {
    // A guest that the zone does not take to rest eats at once.
    guest->EatFoodService();
  }
}

void TableTurnStartedAction::OnTurnStarted(NavigationControllerBase* navigator) {
  _turnStarted.Invoke();
  if (auto* guest = navigator->Get<NormalGuestHolder>()) guest->EatFoodService();
  StartRoutine(FaceCoroutine(navigator));
}

engine::Routine TableTurnStartedAction::FaceCoroutine(
    engine::Ref<NavigationControllerBase> navigator) {
  co_await engine::Seconds(kSecondsBeforeFacing);
  Face(navigator, _direction);
}

// With no normal guest found the turn completes at once; otherwise it lasts until the guest is
// upset or its service status is none.
bool TableTurnValidator::ValidateTurnCompleted(NavigationControllerBase* navigator) {
  if (!_currentGuest) _currentGuest = navigator->Get<NormalGuestHolder>();
  // One that was upset over its meal eats no more.
  return !_currentGuest || _currentGuest->IsUpset() ||
         _currentGuest->ServiceStatus() == NormalGuestHolder::Status::None;
}

void CafeRailTurnCompletedAction::OnTurnCompleted(NavigationControllerBase* navigator) {
  // Only a normal guest leaves a payment, but whoever had the turn is reported as done with the
  // zone.
  if (auto* guest = navigator->Get<NormalGuestHolder>()) guest->DropFoodServicePayment();
  inn::HotelController::Instance()->GuestCompletedZone(navigator);
}

}  // namespace sim
