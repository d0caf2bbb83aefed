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

void FoodServiceButtonZoneListener::OnDestroy() {
  if (HotelController::IsInstanceAvailable()) {
    HotelController::Instance()->CurrentZoneChanged.Remove(
        this, &FoodServiceButtonZoneListener::CheckZone);
  }
  StopListening();
}

void FoodServiceButtonZoneListener::StopListening() {
  if (!_currentZone) return;
  _currentZone->UnlockData().UnlockStateChanged.Remove(this,
                                                       &FoodServiceButtonZoneListener::OnUnlocked);
}

void FoodServiceButtonZoneListener::CheckZone() {
  inn::ZoneData* zone = HotelController::Instance()->CurrentZone();
  if (zone == _currentZone.Get()) return;
  StopListening();
  _currentZone = zone;
  if (zone) {
    zone->UnlockData().UnlockStateChanged.Add(this, &FoodServiceButtonZoneListener::OnUnlocked);
  }
  Notify();
}

void FoodServiceButtonZoneListener::Notify() {
  bool isServed =
      _currentZone && _currentZone->UnlockData().IsUnlocked() && _currentZone->FoodServiceCatalog();
  (isServed ? FoodServiceFound : FoodServiceNotFound).Invoke();
}

}  // namespace screens
