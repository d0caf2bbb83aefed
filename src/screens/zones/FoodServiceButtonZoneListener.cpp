/*
 * Fires one of two events, depending on whether the hotel's current zone is unlocked and has a
 * food service catalog. It checks at the start and on each change of zone, and listens to the
 * unlock state of the zone it is in.
 */
#include "screens/zones/FoodServiceButtonZoneListener.h"

#include "inn/HotelController.h"

namespace screens {

using inn::HotelController;

ENGINE_TYPE(FoodServiceButtonZoneListener) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(FoodServiceFound, FoodServiceNotFound);
}

void FoodServiceButtonZoneListener::OnStart() {
  HotelController::Instance()->CurrentZoneChanged.Add(this,
                                                      &FoodServiceButtonZoneListener::CheckZone);
  CheckZone();
}

void FoodServiceButtonZoneListener::CheckZone() {
  inn::ZoneData* zone = HotelController::Instance()->CurrentZone();
  if (zone == _currentZone.Get()) return;
  // Ends the listening to the previous zone before the new one is stored, so only the current
  // zone's unlocking is followed.
  _ofZone.End();
  _currentZone = zone;
  if (zone) {
    zone->UnlockData().UnlockStateChanged.Add(While(_ofZone, this),
                                              &FoodServiceButtonZoneListener::OnUnlocked);
  }
  Notify();
}

void FoodServiceButtonZoneListener::Notify() {
  bool isServed =
      _currentZone && _currentZone->UnlockData().IsUnlocked() && _currentZone->FoodServiceCatalog();
  (isServed ? FoodServiceFound : FoodServiceNotFound).Invoke();
}

}  // namespace screens
