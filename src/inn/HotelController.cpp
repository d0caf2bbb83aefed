/*
 * Holds the inn's zones and decides where guests go next. Start-up initializes the zones and
 * selects the default one. When a guest finishes somewhere, GuestCompletedZone filters the extra
 * zones by visits, conversion and capacity, then sends the guest on or to the exit. OnGuestLeft
 * ends the stay with a statistic and an event.
 */
#include "inn/HotelController.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "inn/catalog/CharacterData.h"
#include "toolkit/records/StatisticsController.h"

namespace inn {

ENGINE_TYPE(HotelController) {
  HotelController::Describe(type);
  ENGINE_FIELDS(CurrentZoneChanged, _zones, _defaultZone, _spawner, _workersController,
                _guestsController, _foodServiceController, _guestReviewsController);
  type.Field("Reception", &HotelController::_reception);
  type.Field("Rooms", &HotelController::_rooms);
  ENGINE_FIELDS(_extraZones);
  type.Field("ExiteArea", &HotelController::_exiteArea);
  type.Field("LobbyArea", &HotelController::_lobbyArea);
  type.Field("ReceptionDesk", &HotelController::_receptionDesk);
  type.Field("RoomsHallwayArea", &HotelController::_roomsHallwayArea);
  type.Field("RoomsHallwayLimit", &HotelController::_roomsHallwayLimit);
  type.Field("CafeEntrance", &HotelController::_cafeEntrance);
  type.Field("RoomsPoint", &HotelController::_roomsPoint);
}

namespace {

// Caps a zone's conversion, so that even a value of 1 leaves some guests going home.
constexpr float kHighestConversion = 0.9f;

}  // namespace

void HotelController::InitializeSingleton() {
  SetAsPersistentSingleton();
  if (_zones) {
    for (const auto& zone : _zones->Zones()) {
      if (zone) zone->Initialize();
    }
  }
  // Comes after the loop, so the default zone is initialized before it is selected if it belongs
  // to the group. CurrentZoneChanged is raised here while IsInitialized is still false.
  SelectZone(_defaultZone);
  _isInitialized = true;
}

void HotelController::SelectZone(ZoneData* zone) {
  // Selecting the current zone again, or none, raises no event.
  if (!zone || zone == _currentZone) return;
  _currentZone = zone;
  zone->OnSelected();
  CurrentZoneChanged.Invoke();
}

ZoneData* HotelController::GetZoneData(int index) const {
  if (!_zones || index < 0 || index >= static_cast<int>(_zones->Zones().size())) return nullptr;
  return _zones->Zones()[static_cast<size_t>(index)];
}

bool HotelController::IsZoneUnlocked(int index) const {
  ZoneData* zone = GetZoneData(index);
  return zone && zone->UnlockData().IsUnlocked();
}

void HotelController::UnlockAllZones() {
  if (!_zones) return;
  for (const auto& zone : _zones->Zones()) {
    // Zones that are not marked for the bundle stay as they are.
    if (zone && zone->UnlockedFromBundle()) zone->SetUnlocked();
  }
}

// Collects the list anew on each call and leaves out objects without a zone controller, so callers
// may filter their copy freely.
HotelController::ZoneControllers HotelController::ExtraZones() const {
  ZoneControllers zones;
  for (const auto& object : _extraZones) {
    if (auto* zone = Part<IZoneController>(object)) zones.push_back(zone);
  }
  return zones;
}

IZoneController* HotelController::FindZoneController(std::string_view name,
                                                     const ZoneData* zone) const {
  for (IZoneController* controller : ExtraZones()) {
    const ZoneData* own = controller->Zone();
    // A given zone is matched by identity and the name is ignored; the name counts only when zone
    // is null. The first match wins.
    if (own && (zone ? own == zone : own->Name() == name)) return controller;
  }
  return nullptr;
}

bool HotelController::HasAvailableExtraZones() const {
  return std::ranges::any_of(ExtraZones(), &IZoneController::IsAvailable);
}

// One draw is held against every candidate, so the highest conversion decides. With 0.2 and 0.5, a
// draw of 0.4 passes through the second; a draw of 0.95 never passes because of the cap.
bool HotelController::ShouldVisitOtherZone(float draw, const ZoneControllers& candidates) const {
  return std::ranges::any_of(candidates, [draw](const IZoneController* zone) {
    return std::clamp(zone->Zone()->VisitsConversion(), 0.0f, kHighestConversion) >= draw;
  });
}

IZoneController* HotelController::GetRandomAvailableExtraZone(
    const ZoneControllers& candidates) const {
  ZoneControllers open;
  std::ranges::copy_if(candidates, std::back_inserter(open), [](const IZoneController* zone) {
    // Conversion only rules out zones at 0 or below here; among the rest the pick does not weigh
    // it.
    return zone->HasAvailableCapacity() && zone->Zone()->VisitsConversion() > 0;
  });
  if (open.empty()) return nullptr;
  return open[static_cast<size_t>(engine::Random::Range(0, static_cast<int>(open.size())))];
}

HotelController::ZoneControllers HotelController::GetNonVisitedZonesByGuest(
    const IGuestStay& guest) const {
  ZoneControllers zones = ExtraZones();
  const auto& visited = guest.VisitedZones();
  std::erase_if(zones, [&](const IZoneController* zone) {
    return std::ranges::any_of(visited, [&](const auto& v) { return v.Get() == zone->Zone(); });
  });
  return zones;
}

// A guest without a current zone decides through its own ShouldVisitOtherZones and may get any
// extra zone. One that comes from a zone is offered only those it has not visited, and a random
// draw decides. Whoever is no guest goes to the exit.
void HotelController::GuestCompletedZone(engine::Component* navigator) {
  IZoneController* next = nullptr;
  auto* guest = navigator->Get<IGuestStay>();
  if (guest && !guest->CurrentZone()) {
    if (!guest->IsUpset() && guest->ShouldVisitOtherZones()) next = GetRandomAvailableExtraZone();
  } else if (guest) {
    ZoneControllers zones = GetNonVisitedZonesByGuest(*guest);
    if (!zones.empty() && ShouldVisitOtherZone(engine::Random::Value(), zones)) {
      // May still be null after a successful draw, when every remaining zone is full; the guest
      // then leaves.
      next = GetRandomAvailableExtraZone(zones);
    }
  }
  if (next) {
    // The guest cannot be null here, since next is only set in the branches that checked it.
    next->SendGuestToZone(guest);
  } else {
    SendGuestToExit(navigator);
  }
}

void HotelController::SendGuestToExit(engine::Component* navigator) {
  if (auto* walker = navigator->Get<INavigator>()) walker->MoveToExit();
  if (auto* guest = navigator->Get<IGuestStay>()) guest->ClearTargetZone();
}

void HotelController::OnGuestLeft(engine::Component* guest) {
  auto* visitor = guest->Get<IVisitor>();
  // Null for a component without a visitor, so listeners of GuestDeparted have to accept null.
  engine::Ref<CharacterData> character = visitor ? visitor->Character() : nullptr;
  guest->Owner()->SetActive(false);
  toolkit::StatisticsController::Instance()->ReportStatistic("DepartedGuests", 1);
  GuestDeparted.Invoke(character);
}

}  // namespace inn
