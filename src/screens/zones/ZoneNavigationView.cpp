/*
 * Shows an arrow for each side on which the current zone has a neighbour, and selects that
 * neighbour on a click. OnStart both subscribes Refresh to zone changes and calls it, since the
 * zone that is already current raises no change.
 */
#include "screens/zones/ZoneNavigationView.h"

#include "engine/core/SceneObject.h"
#include "inn/HotelController.h"

namespace screens {

using inn::HotelController;
using inn::ZoneData;

ENGINE_TYPE(ZoneNavigationView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_leftArrow, _rightArrow, _upArrow, _downArrow);
  ENGINE_METHODS(OnLeftZoneClicked, OnRightZoneClicked, OnUpZoneClicked, OnDownZoneClicked);
}

void ZoneNavigationView::OnStart() {
  HotelController::Instance()->CurrentZoneChanged.Add(this, &ZoneNavigationView::Refresh);
  Refresh();
}

void ZoneNavigationView::Refresh() {
  if (!HotelController::IsInstanceAvailable()) return;
  ZoneData* zone = HotelController::Instance()->CurrentZone();
  if (!zone) return;
  auto show = [](engine::SceneObject* arrow, const engine::Ref<ZoneData>& neighbour) {
    if (arrow) arrow->SetActive(neighbour != nullptr);
  };
  show(_leftArrow, zone->LeftZone);
  show(_rightArrow, zone->RightZone);
  show(_upArrow, zone->UpwardsZone);
  show(_downArrow, zone->DownwardsZone);
}

// The pointer to member lets four click handlers share one body: &ZoneData::LeftZone, for example,
// reads the left neighbour of whichever zone is current at the click.
void ZoneNavigationView::Go(engine::Ref<ZoneData> ZoneData::* neighbour) {
  ZoneData* zone = HotelController::Instance()->CurrentZone();
  if (zone) HotelController::Instance()->SelectZone(zone->*neighbour);
}

}  // namespace screens
