/*
 * Links an item's areas with the house area below it, in both directions, and passes use of the
 * item on to its actions. Initialize comes first, as it gives the actions their controller and
 * makes the links.
 */
#include "house_activities/interactions/GridItemInteractionController.h"

#include "house_activities/HouseGuestController.h"
#include "house_activities/grid/GridFurnitureHolder.h"
#include "inn/HotelController.h"
#include "sim/guests/ZoneController.h"
#include "sim/navigation/HamsterNavigationController.h"

namespace house_activities {

ENGINE_TYPE(GridItemInteractionController) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_areas, _actions);
}

void GridItemInteractionController::Initialize(GridFurnitureHolder* holder) {
  _holder = holder;
  if (_actions) _actions->Initialize(this);
  ConnectAreas();
}

sim::ZoneController* GridItemInteractionController::LoadZone() {
  if (!_zone) _zone = inn::HotelController::Instance()->GetZoneController(ZoneName);
  if (!_highestArea) {
    // The item itself is the starting value, so it stays when no area's centre lies higher. The
    // object is kept, not its position, so later calls follow the item when it moves.
    _highestArea = Owner();
    for (sim::Area* area : _areas) {
      if (area->Center()->Position().y > _highestArea->Position().y) _highestArea = area->Center();
    }
  }
  return _zone;
}

void GridItemInteractionController::ConnectAreas() {
  // The old links go first, because the new house area overwrites the only record of the old one.
  DisconnectAreas();
  sim::ZoneController* zone = LoadZone();
  if (!zone) return;
  _connectedHouseArea = zone->GetNearestAreaBelow(_highestArea->Position());
  for (sim::Area* area : _areas) {
    area->Connect(_connectedHouseArea);
    _connectedHouseArea->Connect(area);
  }
}

void GridItemInteractionController::DisconnectAreas() {
  if (!_connectedHouseArea) return;
  for (sim::Area* area : _areas) {
    area->Disconnect(_connectedHouseArea);
    _connectedHouseArea->Disconnect(area);
  }
}

void GridItemInteractionController::Interact(HouseGuestController* guest) {
  _guest = guest;
  if (_actions) {
    _actions->StartInteraction(guest);
  } else {
    // Without actions, use is just a walk to the area, and Status stays Idle.
    guest->Navigation()->MoveToPoint(UseArea());
  }
}

void GridItemInteractionController::StopInteraction() {
  if (_actions) _actions->FinishInteraction();
}

void GridItemInteractionController::Abandon() {
  if (_actions) _actions->Abandon();
}

void GridItemInteractionController::LetGuestGo() {
  // Read before Abandon, which ends the interaction that the status tells of.
  bool isUsed = Status() != InteractionStatus::Idle;
  Abandon();
  if (_guest) _guest->OnItemTakenAway(this, isUsed);
}

}  // namespace house_activities
