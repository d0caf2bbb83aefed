/*
 * Seats guests by making them children of seat objects, and sends them ashore by starting their
 * own navigation to the dock. Two counters, which never fall, hold how many were sent and how many
 * landed; the arrival event raises the second and passes the guest to the reception's queue.
 */
#include "sim/queues/BoatController.h"

#include <algorithm>

#include "inn/HotelController.h"
#include "sim/queues/DockController.h"
#include "sim/queues/LocationQueue.h"
#include "sim/visuals/GuestHolder.h"

namespace sim {

ENGINE_TYPE(BoatController) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_slots);
}

namespace {

constexpr float kSecondsToDetach = 0.2f;

bool IsFree(const engine::Ref<engine::SceneObject>& seat) {
  // A missing seat counts as taken, so nobody is put there.
  return seat && seat->ChildCount() == 0;
}

}  // namespace

bool BoatController::HasFreeSeat() const {
  return std::ranges::any_of(_slots, IsFree);
}

void BoatController::AddPassenger(GuestHolder* guest) {
  auto seat = std::ranges::find_if(_slots, IsFree);
  if (seat == _slots.end()) return;
  // In its own size: a smaller boat would shrink it a little with every trip.
  guest->Owner()->SetParent(*seat);
  guest->Owner()->SetLocalPosition({});
}

void BoatController::DisembarkPassenger(DockController* dock) {
  for (const auto& seat : _slots) {
    if (!seat || IsFree(seat)) break;
    auto* guest = seat->Child(0)->Get<GuestHolder>();
    if (!guest) continue;
    ++_passengersWaiting;
    HamsterNavigationController* navigator = guest->Navigation();
    navigator->TargetPointReached.Add(this, &BoatController::OnPassengerLanded);
    navigator->MoveToPoint(dock->WalkArea());
    StartRoutine(DetachCoroutine(guest->Owner()));
  }
}

engine::Routine BoatController::DetachCoroutine(engine::Ref<engine::SceneObject> guest) {
  co_await engine::Seconds(kSecondsToDetach);
  // A guest that was moved elsewhere during the wait keeps its new parent; one still aboard is
  // freed from following the boat.
  if (guest && guest->IsChildOf(Owner())) guest->SetParent(nullptr);
}

void BoatController::OnPassengerLanded(NavigationControllerBase* navigator) {
  // Unhooked at once, or later walks of this guest would count as landings and queue it again.
  navigator->TargetPointReached.Remove(this, &BoatController::OnPassengerLanded);
  navigator->Owner()->SetParent(nullptr);
  ++_disembarkedPassengers;
  inn::HotelController::Instance()->Reception()->AddToQueue(navigator);
}

bool BoatController::IsDisembarkCompleted() const {
  // Three sent and two landed give false, three landed give true.
  return _passengersWaiting + _disembarkedPassengers > 0 &&
         _disembarkedPassengers >= _passengersWaiting;
}

bool BoatController::IsEmpty() const {
  return _passengersWaiting == 0 && std::ranges::all_of(_slots, IsFree);
}

}  // namespace sim
