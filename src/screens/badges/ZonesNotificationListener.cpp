/*
 * Searches the zones outwards from the current one, once for each of four directions, and lights
 * the arrows behind which some zone has something waiting; the badge itself is raised if at least
 * one arrow is lit. `Begin` subscribes to zone changes, money and drops, while `_ofNeighbours`
 * holds the listeners on the adjoining zones and is renewed when the current zone changes. The
 * events lead to the same full check, which uses no earlier result.
 */
#include "screens/badges/ZonesNotificationListener.h"

#include <algorithm>

#include "inn/HotelController.h"
#include "inn/catalog/FurnitureData.h"
#include "inn/economy/EconomyManager.h"
#include "inn/economy/TipsCounter.h"
#include "screens/badges/BadgeRules.h"
#include "sim/guests/DropsManager.h"
#include "sim/guests/ZoneController.h"
#include "toolkit/badges/ViewNotificationIndicator.h"

namespace screens {

using inn::EconomyManager;
using inn::HotelController;
using inn::ZoneData;
using sim::DropsManager;

ENGINE_TYPE(ZonesNotificationListener) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_leftIndicator, _rightIndicator, _upIndicator, _downIndicator);
}

namespace {

// `CheckNotify` pairs these with its indicators by index, so both must keep the order left, right,
// up, down.
constexpr engine::Ref<ZoneData> ZoneData::* kNeighbours[] = {
    &ZoneData::LeftZone, &ZoneData::RightZone, &ZoneData::UpwardsZone, &ZoneData::DownwardsZone};

// Null if the zone has no controller or the controller has no counter, so callers must test for
// it.
inn::FurnitureData* CounterOf(const ZoneData* zone) {
  auto* controller = HotelController::Instance()->GetZoneController(zone);
  return controller ? controller->TipsCounter() : nullptr;
}

bool AreTipsFull(const ZoneData* zone) {
  inn::FurnitureData* furniture = CounterOf(zone);
  if (!furniture || !furniture->UnlockData().IsUnlocked()) return false;
  inn::TipsCounter* counter = inn::TipsCounter::GetCounter(furniture->Name());
  // A capacity of 0 would otherwise count as full, since 0 >= 0. With a capacity of 50, 49 tips
  // give false and 50 give true.
  return counter && counter->TipsCapacity() > 0 && counter->Tips() >= counter->TipsCapacity();
}

bool HasOwnNeed(ZoneData* zone) {
  inn::UnlockData& unlock = zone->UnlockData();
  // For a locked zone only the unlocking counts; drops and tips are looked at once it is unlocked.
  if (!unlock.IsUnlocked()) return BadgeRules::CanUnlock(unlock, zone->PurchaseData());
  auto* controller = HotelController::Instance()->GetZoneController(zone);
  return controller && (controller->ShouldNotifyDrops() || AreTipsFull(zone));
}

}  // namespace

void ZonesNotificationListener::OnStart() {
  StartRoutine(Begin());
}

engine::Routine ZonesNotificationListener::Begin() {
  while (!HotelController::IsInstanceAvailable() || !EconomyManager::IsInstanceAvailable()) {
    co_await engine::NextFrame();
  }
  HotelController::Instance()->CurrentZoneChanged.Add(this,
                                                      &ZonesNotificationListener::OnZoneChanged);
  auto* economy = EconomyManager::Instance();
  economy->SoftCurrencyChanged.AddSilently(this, &ZonesNotificationListener::OnMoneyChanged);
  economy->HardCurrencyChanged.AddSilently(this, &ZonesNotificationListener::OnMoneyChanged);
  DropsManager::Instance()->PaymentDropped.Add(this, &ZonesNotificationListener::OnDropsChanged);
  // A current zone may be set already, and no event would tell of it.
  OnZoneChanged();
}

void ZonesNotificationListener::OnZoneChanged() {
  // Ended before the test for null, so that the old neighbours stop triggering checks even if
  // there is no current zone.
  _ofNeighbours.End();
  _currentZone = HotelController::Instance()->CurrentZone();
  if (!_currentZone) return;
  for (auto neighbour : kNeighbours) Follow(_currentZone.Get()->*neighbour);
  CheckNotify();
}

void ZonesNotificationListener::Follow(ZoneData* zone) {
  if (!zone) return;
  auto listener = While(_ofNeighbours, this);
  zone->UnlockData().AvailableStatusChanged.Add(listener,
                                                &ZonesNotificationListener::OnZoneStatusChanged);
  zone->MiniGameAvailabilityChanged.Add(listener, &ZonesNotificationListener::CheckNotify);
  inn::FurnitureData* furniture = CounterOf(zone);
  inn::TipsCounter* counter = furniture ? inn::TipsCounter::GetCounter(furniture->Name()) : nullptr;
  if (counter) {
    counter->TipsCountChanged.AddSilently(listener, &ZonesNotificationListener::OnMoneyChanged);
  }
}

void ZonesNotificationListener::CheckNotify() {
  if (!_currentZone) return;
  toolkit::ViewNotificationIndicator* indicators[] = {_leftIndicator, _rightIndicator, _upIndicator,
                                                      _downIndicator};
  bool any = false;
  for (size_t i = 0; i < std::size(kNeighbours); ++i) {
    // Counting the current zone as visited keeps the search from turning back through it and out
    // on another side. Each direction gets a fresh list, so a zone that can be reached both ways
    // lights both arrows.
    Visited visited{_currentZone};
    bool isWaiting = VerifyZoneNotification(_currentZone.Get()->*kNeighbours[i], visited);
    if (indicators[i]) indicators[i]->OnNotificationChanged(isWaiting);
    any |= isWaiting;
  }
  Raise(any);
}

bool ZonesNotificationListener::VerifyZoneNotification(ZoneData* zone, Visited& visited) const {
  // Links can lead back, such as left and then right again; without the list the recursion
  // wouldn't end.
  if (!zone || std::ranges::find(visited, zone) != visited.end()) return false;
  visited.push_back(zone);
  if (HasOwnNeed(zone) || zone->HasMinigamesReady()) return true;
  // Goes deep first and stops at the first need found, since one is enough to light the arrow.
  return std::ranges::any_of(kNeighbours, [&](auto neighbour) {
    return VerifyZoneNotification(zone->*neighbour, visited);
  });
}

}  // namespace screens
