/*
 * Connects the pond's seats with the guest queues. When a turn starts the guest is attached to the
 * rod, the validator holds the turn until the rod reports the catch, and completion hands the
 * guest back to the hotel. The other components restore a seated guest after loading, collect
 * payments on arrival and open queues by level.
 */
#include "house_activities/fishing/FishingTurn.h"

#include "house_activities/fishing/FishingManager.h"
#include "inn/HotelController.h"
#include "inn/catalog/FurnitureData.h"
#include "sim/guests/GuestsController.h"
#include "sim/guests/NormalGuestHolder.h"
#include "sim/guests/ZoneController.h"
#include "sim/navigation/Area.h"
#include "sim/queues/ClientSpawnController.h"
#include "sim/queues/LocationQueue.h"

namespace house_activities {
namespace {

constexpr int kPondZone = 2;
constexpr double kSecondsBetweenPayments = 0.1;

}  // namespace

ENGINE_TYPE(FishingTurnStarted) {
  type.Base<sim::QueueTurnStartedAction>();
  ENGINE_FIELDS(_rodInstance);
}
ENGINE_TYPE(FishingTurnValidator) {
  type.Base<sim::QueueTurnValidator>();
  ENGINE_FIELDS(_fishingInstance);
}
ENGINE_TYPE(FishingTurnCompleted) {
  type.Base<sim::QueueTurnCompletedAction>();
}
ENGINE_TYPE(FishingSeatLoader) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_slotIndex, _queue);
}
ENGINE_TYPE(FishingPondArrival) {
  type.Base<engine::Component>();
  ENGINE_METHODS(OnGuestArrived);
}
ENGINE_TYPE(FishingQueuesController) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_bench, _queuesByLevel);
  ENGINE_METHODS(OnLevelUpdated);
}

void FishingTurnStarted::OnTurnStarted(sim::NavigationControllerBase* navigator) {
  QueueTurnStartedAction::OnTurnStarted(navigator);
  sim::Face(navigator, 1);
  // A navigator without a NormalGuestHolder still takes its turn but is not put on the rod.
  if (auto* guest = navigator->Get<sim::NormalGuestHolder>()) _rodInstance->AttachGuest(guest);
}

void FishingTurnCompleted::OnTurnCompleted(sim::NavigationControllerBase* navigator) {
  QueueTurnCompletedAction::OnTurnCompleted(navigator);
  inn::HotelController::Instance()->GuestCompletedZone(navigator);
}

engine::Routine FishingSeatLoader::Load() {
  // The manager is used below without a check, so it must exist by the end of this frame.
  co_await engine::EndOfFrame();
  FishingSlot* slot = FishingManager::Instance()->GetSlot(_slotIndex);
  if (!slot || slot->Status() == FishingSlot::FishingStatus::Empty) co_return;
  auto* hotel = inn::HotelController::Instance();
  auto* guests = hotel->GuestsController();
  inn::NormalGuestData* kind = guests->GetGuestById(slot->GuestID());
  // The saved guest may no longer be found; any unlocked one then takes the seat, so the slot's
  // catch can still be collected.
  if (!kind) kind = guests->GetRandomUnlockedGuest();
  if (!kind) co_return;
  engine::Ref<sim::NormalGuestHolder> guest = hotel->Spawner()->SpawnRawGuest(kind);
  guest->AddVisitedZone(hotel->GetZoneController(hotel->GetZoneData(kPondZone)));
  while (guest && !guest->CurrentGuest()) co_await engine::NextFrame();
  // The guest can vanish during the wait above, which ends the loop as well.
  if (!guest) co_return;
  sim::Area* area = _queue->GetFirstSpotTargetArea();
  engine::Vec3 place = area->GetDispersedPosition();
  guest->Owner()->SetPosition({place.x, place.y, 0});
  // Area and position are set before the guest joins the queue, so it queues from beside the seat
  // and not from where it spawned.
  guest->Navigation()->SetCurrentArea(area);
  _queue->AddToQueue(guest->Navigation());
}

void FishingPondArrival::OnGuestArrived(engine::Ref<engine::Component> navigator) {
  auto* guest = navigator ? navigator->Get<sim::NormalGuestHolder>() : nullptr;
  if (!guest) return;
  _guests.push_back(guest);
  // One routine serves the whole list. While it runs, a new arrival only needs to be appended.
  if (!_paymentQueue.IsRunning()) _paymentQueue = StartRoutine(Pay());
}

engine::Routine FishingPondArrival::Pay() {
  while (!_guests.empty()) {
    // The pause precedes the first payment too: three guests arriving together pay after about
    // 0.1, 0.2 and 0.3 seconds. A guest that has gone meanwhile still uses up its pause.
    co_await engine::Seconds(kSecondsBetweenPayments);
    engine::Ref<sim::NormalGuestHolder> guest = _guests.front();
    _guests.erase(_guests.begin());
    if (guest) guest->DropExtraIncomePayment();
  }
}

void FishingQueuesController::OnLevelUpdated(int level) {
  for (int i = 0; i < static_cast<int>(_queuesByLevel.size()); ++i) {
    // Levels count from 0: level 0 opens the first queue, level 2 the first three. A locked bench
    // closes them all.
    _queuesByLevel[static_cast<size_t>(i)]->SetIsAvailable(_bench->UnlockData().IsUnlocked() &&
                                                           i <= level);
  }
}

}  // namespace house_activities
