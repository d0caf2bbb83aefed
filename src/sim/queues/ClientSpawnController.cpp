/*
 * Turns requests for guests into boats at the dock, or puts a guest straight into a zone.
 * SpawnClient checks the total capacity, then either sends a boat at once or raises _virtualQueue,
 * a plain count of guests still without a boat. Changes of the dock queue come back through
 * OnDockQueueChanged, which turns a counted guest into a boat when there is a place. Requested
 * kinds wait in _guestsQueue, which boats and zones draw on alike, and go before a random pick.
 */
#include "sim/queues/ClientSpawnController.h"

#include "engine/platform/Log.h"
#include "inn/HotelController.h"
#include "inn/catalog/FurnitureData.h"
#include "inn/catalog/NormalGuestData.h"
#include "inn/economy/GameSound.h"
#include "sim/guests/GuestsController.h"
#include "sim/guests/NormalGuestHolder.h"
#include "sim/guests/ZoneController.h"
#include "sim/navigation/BoatNavigatorController.h"
#include "sim/queues/BoatHolder.h"
#include "sim/queues/LocationQueue.h"
#include "sim/queues/QueueSelector.h"
#include "toolkit/core/PoolManager.h"

namespace sim {

ENGINE_TYPE(ClientSpawnController) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_boatTemplate, _boatData, _queueMaxCapacity, _guestTemplate, _spawnArea,
                _dockQueue);
}

namespace {

constexpr engine::Vec2 kEntryDispersion{0.5f, 0.5f};

const inn::HotelController& Hotel() {
  return *inn::HotelController::Instance();
}

}  // namespace

void ClientSpawnController::OnStart() {
  _dockQueueChangedMessage.SpawnController = this;
  _dockQueue->QueueChanged.Add(this, &ClientSpawnController::OnDockQueueChanged);
}

int ClientSpawnController::HotelAvailableCapacity() const {
  return Hotel().Rooms()->GetAvailableCapacity();
}

int ClientSpawnController::HotelMaxCapacity() const {
  return Hotel().Rooms()->GetMaxCapacity();
}

int ClientSpawnController::DockQueueSize() const {
  return _dockQueue->GetCurrentUsedCount() + _virtualQueue;
}

int ClientSpawnController::CurrentQueueSize() const {
  return Hotel().Reception()->GetCurrentUsedCount() + DockQueueSize();
}

int ClientSpawnController::CurrentGuestsInHotel() const {
  return Hotel().Rooms()->GetCurrentUsedCount() + CurrentQueueSize();
}

void ClientSpawnController::SetVirtualQueue(int count) {
  _virtualQueue = count;
  toolkit::EventBus::Instance().PublishEvent(this, _dockQueueChangedMessage);
}

// VisibleQueue limits the boats even if the dock has more points; with fewer points, the lack of
// an empty spot decides.
bool ClientSpawnController::IsDockFull() const {
  return _dockQueue->GetCurrentUsedCount() >= VisibleQueue || _dockQueue->GetEmptySpot() < 0;
}

void ClientSpawnController::SpawnClient(inn::NormalGuestData* guest) {
  // Queued before the capacity check, so the kind of a refused guest is kept; a null request
  // queues nothing and leaves the choice to GetNextGuestData.
  if (guest) _guestsQueue.emplace_back(guest);
  if (!HasAvailableHousing()) return;
  // Guests already counted go first, so a newcomer joins the count even when the dock has a free
  // place.
  if (IsDockFull() || _virtualQueue > 0) {
    SetVirtualQueue(_virtualQueue + 1);
    // Nothing else would call them when the last boats were lost.
    if (_dockQueue->GetCurrentUsedCount() == 0) OnDockQueueChanged(0);
  } else {
    CreateGuestInstance();
  }
}

// With four boats and two guests counted, one boat leaving lowers the count to 1 and brings a new
// boat; adding that boat calls this method again, which finds the dock full and only publishes.
void ClientSpawnController::OnDockQueueChanged(int) {
  if (!IsDockFull() && _virtualQueue > 0) {
    // Counted first: the new boat changes the queue again.
    SetVirtualQueue(_virtualQueue - 1);
    CreateGuestInstance();
  }
  toolkit::EventBus::Instance().PublishEvent(this, _dockQueueChangedMessage);
}

void ClientSpawnController::CreateGuestInstance() {
  inn::NormalGuestData* kind = GetNextGuestData();
  if (!kind) return;
  BoatHolder* boat = GetBoatInstance();
  if (!boat->HasFreeSeat()) {
    engine::Log::Error("The boat has no seat for {}", kind->Name());
    boat->Get<toolkit::RecycledObject>()->Recycle();
    // Back to the front, so this kind, even if it was picked at random, is the next one tried.
    _guestsQueue.emplace_front(kind);
    return;
  }
  // The passenger boards first because AddToQueue raises QueueChanged and may start the boat's
  // turn, and DockActionValidator sends off an empty boat.
  boat->AddPassenger(SpawnRawGuest(kind));
  _dockQueue->AddToQueue(boat->Navigator());
  inn::PlaySfx("Guest_Arriving_SFX");
}

BoatHolder* ClientSpawnController::GetBoatInstance() {
  engine::SceneObject* boat =
      toolkit::PoolManager::Instance()->GetRecycledObject(_boatTemplate->Name(), _boatTemplate);
  boat->SetPosition(_spawnArea->GetDispersedPosition());
  auto* holder = boat->Get<BoatHolder>();
  holder->Initialize(_boatData);
  return holder;
}

inn::NormalGuestData* ClientSpawnController::GetNextGuestData() {
  while (!_guestsQueue.empty()) {
    inn::NormalGuestData* next = _guestsQueue.front();
    _guestsQueue.pop_front();
    if (next) return next;
  }
  return Hotel().GuestsController()->GetRandomUnlockedGuest();
}

NormalGuestHolder* ClientSpawnController::SpawnRawGuest(inn::NormalGuestData* guest) {
  auto* holder = toolkit::PoolManager::Instance()
                     ->GetRecycledObject(_guestTemplate->Name(), _guestTemplate)
                     ->Get<NormalGuestHolder>();
  holder->Initialize(guest);
  return holder;
}

void ClientSpawnController::SpawnGuestAtZone(ZoneController* zone) {
  // Capacity comes before GetNextGuestData, since that call takes the kind off the queue and a
  // full zone would then lose it.
  if (!zone || !zone->HasAvailableCapacity()) return;
  inn::NormalGuestData* kind = GetNextGuestData();
  if (!kind) return;
  NormalGuestHolder* guest = SpawnRawGuest(kind);
  guest->SetShouldVisitOtherZones(true);
  Area* entry = zone->EntryArea();
  guest->Owner()->SetPosition(
      entry->GetNearestPositionTo(zone->EntryPoint()->Position().XY(), kEntryDispersion));
  guest->Navigation()->SetCurrentArea(entry);
  zone->SendGuestToZone(guest);
}

}  // namespace sim
