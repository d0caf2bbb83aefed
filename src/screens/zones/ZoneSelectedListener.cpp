/*
 * Turns changes of the current zone into scene events. A change raises ZoneChanged, then the
 * locked or unlocked event, then a target event if the target zone is entered or left. Last, the
 * listening for an unlocking moves to the new zone.
 */
#include "screens/zones/ZoneSelectedListener.h"

#include "inn/HotelController.h"

namespace screens {

using inn::HotelController;

ENGINE_TYPE(ZoneSelectedListener) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_zoneTarget, SelectedZoneUnlocked, TargetZoneSelected, TargetZoneDeselected,
                ZoneSelectedLocked, ZoneSelectedUnlocked, ZoneChanged);
}

void ZoneSelectedListener::OnStart() {
  // Beginning with the target means that a start in that zone raises nothing, while a start in
  // another zone counts as leaving it.
  _currentZone = _zoneTarget;
  HotelController::Instance()->CurrentZoneChanged.Add(this, &ZoneSelectedListener::OnZoneChanged);
  OnZoneChanged();
}

void ZoneSelectedListener::OnZoneChanged() {
  inn::ZoneData* zone = HotelController::Instance()->CurrentZone();
  if (!zone || zone == _currentZone) return;
  ZoneChanged.Invoke();
  (zone->UnlockData().IsUnlocked() ? ZoneSelectedUnlocked : ZoneSelectedLocked).Invoke();
  if (zone == _zoneTarget) {
    TargetZoneSelected.Invoke();
  } else if (_currentZone == _zoneTarget) {
    TargetZoneDeselected.Invoke();
  }
  // Without this, a later unlocking of the zone just left would still raise SelectedZoneUnlocked.
  _ofZone.End();
  _currentZone = zone;
  zone->UnlockData().UnlockStateChanged.Add(While(_ofZone, this),
                                            &ZoneSelectedListener::OnUnlocked);
  OnUnlocked(zone->UnlockData());
}

void ZoneSelectedListener::OnUnlocked(inn::UnlockData& unlock) {
  if (unlock.IsUnlocked()) SelectedZoneUnlocked.Invoke();
}

}  // namespace screens
