/*
 * Leads guests through a zone: they are sent off, join the service queue or wait in _pendingGuests
 * while it is full, and later get a place to rest or end their visit. Two routines share the
 * pending list and run only while it has entries. One brings the guest closest to the queue's
 * first spot to the service, the other lets guests stroll or give up. Either may shorten the list
 * while the other waits, and a guest may vanish or move on, so guests are checked with
 * IsGuestValid before they are used.
 */
#include "sim/guests/ZoneController.h"

#include <algorithm>
#include <limits>

#include "engine/core/Random.h"
#include "engine/platform/Log.h"
#include "inn/HotelController.h"
#include "inn/catalog/FurnitureData.h"
#include "sim/guests/DropsManager.h"
#include "sim/guests/NormalGuestHolder.h"
#include "sim/queues/LocationQueue.h"
#include "sim/queues/QueueSelector.h"

namespace sim {

ENGINE_TYPE(ZoneController) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_zone, _tipsCounter, _serviceQueue, _restQueues, _entryPoint, _entryArea,
                _mainZoneArea, _walkableAreas, _pendingGuestsShouldExplore, _leaveProbability,
                _exploreProbability, _minTimeToLeave, _logAttengGuests, _logExploration);
}

namespace {

constexpr float kAttendSeconds = 1;
constexpr float kExploreSeconds = 0.2f;

// The one of the areas closest to the position; the first of equals.
template <class Filter>
Area* FindNearest(const std::vector<engine::Ref<Area>>& areas, engine::Vec3 position,
                  Filter filter) {
  Area* nearest = nullptr;
  float least = std::numeric_limits<float>::infinity();
  for (Area* area : areas) {
    if (!area || !filter(*area)) continue;
    // Measured to the closest point of the area, not to its center. Squared distances give the
    // same order without a root.
    engine::Vec2 apart = area->GetNearestPositionTo(position.XY()) - position.XY();
    float distance = apart.Dot(apart);
    if (distance >= least) continue;
    least = distance;
    nearest = area;
  }
  return nearest;
}

}  // namespace

void ZoneController::OnCreate() {
  _dropName = DropsManager::PaymentType(Owner());
}

void ZoneController::OnEnable() {
  // StartRoutines does nothing while the zone is inactive, so guests who are still pending are
  // taken up here.
  StartRoutines();
}

bool ZoneController::IsAvailable() const {
  return _zone && _zone->UnlockData().IsUnlocked();
}

int ZoneController::TotalGuests() const {
  // Guests on their way from SendGuestToZone count only once they are in a queue or pending.
  int guests = static_cast<int>(_pendingGuests.size());
  if (_restQueues) guests += _restQueues->GetCurrentUsedCount();
  if (_serviceQueue) guests += _serviceQueue->GetCurrentUsedCount();
  return guests;
}

bool ZoneController::HasAvailableCapacity() const {
  // IsAvailable comes first because it also makes sure that there is a zone to ask for its limit.
  return IsAvailable() && TotalGuests() < _zone->TotalGuestsLimit();
}

int ZoneController::LyingCoins() const {
  return DropsManager::Instance()->GetDropsCount(_dropName);
}

bool ZoneController::DropsLimitReached() const {
  return LyingCoins() >= _zone->DropsLimit();
}

bool ZoneController::ShouldNotifyDrops() const {
  return LyingCoins() >= _zone->DropsToNotify();
}

void ZoneController::Stroll(NormalGuestHolder* guest) const {
  guest->Navigation()->MoveToPoint(_mainZoneArea, true, _mainZoneArea->GetDispersedPosition());
}

void ZoneController::SendGuestToZone(inn::IGuestStay* stay) {
  auto* guest = dynamic_cast<NormalGuestHolder*>(stay);
  if (!guest) return;
  // Known before it sets off: it may be there at once.
  guest->SetTargetZone(this);
  Stroll(guest);
  if (_logAttengGuests) LogTo(true, "Guests in zone: " + std::to_string(TotalGuests()));
}

void ZoneController::AddGuestToZoneService(NormalGuestHolder* guest) {
  // Has to come before the waiting: IsGuestValid rejects a pending guest whose current zone is
  // another, and the time until it may leave counts from here.
  guest->AddVisitedZone(this);
  if (_serviceQueue && _serviceQueue->HasCapacity()) {
    _serviceQueue->GetLocationQueue()->AddToQueue(guest->Navigation());
    return;
  }
  _pendingGuests.emplace_back(guest);
  Stroll(guest);
  // The first pending guest starts the routines; for later ones they are running already.
  StartRoutines();
}

bool ZoneController::AddGuestToRest(NormalGuestHolder* guest) {
  LocationQueue* queue =
      _restQueues && _restQueues->HasCapacity() ? GetRandomAvailableQueue() : nullptr;
  if (queue) {
    queue->AddToQueue(guest->Navigation());
    return true;
  }
  // Without a place to rest the visit ends here, and the guest pays for the food it took. The
  // result tells the caller which of the two happened.
  inn::HotelController::Instance()->GuestCompletedZone(guest->Navigation());
  guest->DropFoodServicePayment();
  return false;
}

LocationQueue* ZoneController::GetRandomAvailableQueue() const {
  return _restQueues ? _restQueues->GetRandomLocationQueue() : nullptr;
}

void ZoneController::StartRoutines() {
  if (_pendingGuests.empty() || !IsActiveAndEnabled()) return;
  // The checks keep one routine of each kind; a second one would attend or explore at double the
  // pace.
  if (!_attending.IsRunning()) _attending = StartRoutine(AttendCoroutine());
  if (!_exploring.IsRunning()) _exploring = StartRoutine(ExploreCoroutine());
}

engine::Routine ZoneController::AttendCoroutine() {
  LogTo(_logAttengGuests, "Attend coroutine started");
  while (!_pendingGuests.empty()) {
    // The other routine may empty the list during this wait. AttendClosest copes with that, as it
    // then finds no closest guest.
    co_await engine::Seconds(kAttendSeconds);
    // Tested here as well as in LogTo, so that the text is built only when it is wanted.
    if (_logAttengGuests) {
      LogTo(true, "Has pending guests: " + std::to_string(_pendingGuests.size()));
    }
    if (_serviceQueue && _serviceQueue->HasCapacity()) {
      AttendClosest();
    } else {
      LogTo(_logAttengGuests, "Queue not available");
    }
  }
  LogTo(_logAttengGuests, "Finishing attend coroutine");
}

void ZoneController::AttendClosest() {
  LocationQueue* queue = _serviceQueue->GetLocationQueue();
  if (_logAttengGuests) {
    LogTo(true, "Queue available: " + queue->Name());
    LogTo(true, "Queue capacity: " + std::to_string(queue->GetAvailableCapacity()));
  }
  NormalGuestHolder* closest =
      FindClosestPendingGuest(queue->GetFirstSpotTargetArea()->Owner()->Position());
  if (!closest) {
    LogTo(_logAttengGuests, "Closest guest not found");
    // No closest guest means that the entries left, if any, are null. They have to go, or the loop
    // in AttendCoroutine would never end.
    std::erase(_pendingGuests, nullptr);
    return;
  }
  LogTo(_logAttengGuests, "Closest pending: " + closest->Name());
  // Taken out before it is served, because AddGuestToZoneService may put it back when the queue
  // has no capacity; otherwise it would be listed twice. An invalid guest is dropped by the same
  // step.
  RemovePending(closest);
  if (IsGuestValid(closest)) {
    LogTo(_logAttengGuests, "Attending pending guest");
    AddGuestToZoneService(closest);
  } else {
    LogTo(_logAttengGuests, "Removing invalid guest: " + closest->Name());
  }
}

engine::Routine ZoneController::ExploreCoroutine() {
  LogTo(_logExploration, "Exploration coroutine started");
  // Nothing waits between this check and the choice below, so StrollOne and LetFirstLeave can
  // count on at least one entry.
  while (!_pendingGuests.empty()) {
    if (_logExploration) LogTo(true, "Pending guests: " + std::to_string(_pendingGuests.size()));
    if (_pendingGuestsShouldExplore) {
      // Two draws decide. With an explore probability of 0.3 and a leave probability of 0.25, a
      // round ends in a stroll in 22.5% of cases, in a try to leave in 7.5%, and in nothing
      // otherwise.
      if (engine::Random::Value() <= 1 - _exploreProbability) {
        LogTo(_logExploration, "won't explore");
      } else {
        LogTo(_logExploration, "Pending guests will explore or leave");
        if (engine::Random::Value() < 1 - _leaveProbability) {
          StrollOne();
        } else {
          LetFirstLeave();
        }
      }
    }
    co_await engine::Seconds(kExploreSeconds);
  }
  LogTo(_logExploration, "Finishing exploration coroutine");
}

void ZoneController::StrollOne() {
  LogTo(_logExploration, "Should explore");
  auto index = engine::Random::Range(0, static_cast<int>(_pendingGuests.size()));
  NormalGuestHolder* guest = _pendingGuests[static_cast<size_t>(index)];
  if (!IsGuestValid(guest)) {
    LogTo(_logExploration, "Invalid guest, removing");
    RemovePending(guest);
  } else if (guest->Navigation()->IsMoving()) {
    // A guest on its way keeps its goal; the round passes without another one being picked.
    LogTo(_logExploration, "Guest is moving, can't explore");
  } else {
    LogTo(_logExploration, "Exoloring");
    Stroll(guest);
  }
}

void ZoneController::LetFirstLeave() {
  LogTo(_logExploration, "Should leave");
  // New guests are added at the back, so the front one has been in the list longest.
  NormalGuestHolder* guest = _pendingGuests.front();
  if (!IsGuestValid(guest)) {
    LogTo(_logExploration, "Invalid guest, removing");
    RemovePending(guest);
    return;
  }
  LogTo(_logExploration, "Guest leaving");
  // Only the front guest is considered: if it came too recently, nobody leaves in this round.
  if (guest->ElapsedTimeInZone() < _minTimeToLeave) return;
  // Removed before the hotel takes over, so that the routines here no longer move or attend a
  // guest who is done with the zone.
  RemovePending(guest);
  inn::HotelController::Instance()->GuestCompletedZone(guest->Navigation());
}

bool ZoneController::IsGuestValid(const NormalGuestHolder* guest) const {
  // A hidden guest fails, and so does one that has entered a different zone since. Zones are
  // compared by their data, not by controller.
  return guest && guest->Owner()->IsActive() && guest->GuestZone() &&
         guest->GuestZone()->Zone() == _zone;
}

void ZoneController::RemovePending(const NormalGuestHolder* guest) {
  // Compares plain pointers, so null finds the first empty entry. A guest that isn't listed
  // changes nothing.
  auto found = std::ranges::find(_pendingGuests, guest, &engine::Ref<NormalGuestHolder>::Get);
  if (found != _pendingGuests.end()) _pendingGuests.erase(found);
}

NormalGuestHolder* ZoneController::FindClosestPendingGuest(engine::Vec3 position) const {
  if (_pendingGuests.empty()) {
    engine::Log::Warning("La lista de objetos está vacía.");
    return nullptr;
  }
  NormalGuestHolder* closest = nullptr;
  float least = std::numeric_limits<float>::infinity();
  for (NormalGuestHolder* guest : _pendingGuests) {
    if (!guest) continue;
    engine::Vec3 apart = guest->Owner()->Position() - position;
    float distance = apart.Dot(apart);
    // Of guests equally far away, the one earlier in the list is kept.
    if (distance >= least) continue;
    least = distance;
    closest = guest;
  }
  return closest;
}

Area* ZoneController::GetRandomWalkableArea() const {
  if (_walkableAreas.empty()) return _mainZoneArea;
  int index = engine::Random::Range(0, static_cast<int>(_walkableAreas.size()));
  return _walkableAreas[static_cast<size_t>(index)];
}

Area* ZoneController::GetNearestAreaBelow(engine::Vec3 position) const {
  // Only areas whose center is no higher than the position count: at a height of 4, a center at 3
  // qualifies and one at 6 doesn't. If none does, the main area stands in.
  Area* below = FindNearest(_walkableAreas, position, [&](const Area& area) {
    return area.Center()->Position().y <= position.y;
  });
  return below ? below : _mainZoneArea.Get();
}

Area* ZoneController::GetPreciseNearestArea(engine::Vec3 position) const {
  // Null when there are no walkable areas; unlike GetNearestAreaBelow, it doesn't fall back on the
  // main area.
  return FindNearest(_walkableAreas, position, [](const Area&) { return true; });
}

void ZoneController::LogTo(bool enabled, const std::string& text) const {
  if (enabled) engine::Log::Error(_zone->Name() + "\n" + text);
}

}  // namespace sim
