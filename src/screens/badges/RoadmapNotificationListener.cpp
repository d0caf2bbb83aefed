/*
 * Gathers whether some zone is complete without that being registered. Once the hotel is
 * initialized, each zone is judged at the start and again when its furniture is unlocked; the
 * result is kept until `OnNotificationConsumed` clears it.
 */
#include "screens/badges/RoadmapNotificationListener.h"

#include "inn/HotelController.h"
#include "inn/catalog/ZoneData.h"

namespace screens {

using inn::HotelController;

ENGINE_TYPE(RoadmapNotificationListener) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_zones);
  ENGINE_METHODS(OnNotificationConsumed);
}

void RoadmapNotificationListener::OnEnable() {
  StartRoutine(Begin());
}

engine::Routine RoadmapNotificationListener::Begin() {
  while (!HotelController::IsInstanceAvailable() || !HotelController::Instance()->IsInitialized()) {
    co_await engine::NextFrame();
  }
  for (inn::ZoneData* zone : _zones->Zones()) {
    zone->FurnitureUnlocked.Add(WhileEnabled(this),
                                &RoadmapNotificationListener::OnFurnitureUnlocked);
    OnFurnitureUnlocked(zone);
  }
}

void RoadmapNotificationListener::OnFurnitureUnlocked(inn::ZoneData* zone) {
  if (!zone->IsCompletionRegistered()) StartRoutine(Judge(zone));
}

engine::Routine RoadmapNotificationListener::Judge(inn::ZoneData* zone) {
  co_await engine::NextFrame();
  // A frame has passed since `OnFurnitureUnlocked` tested the registration, so it is read again.
  _shouldNotify = zone->IsCompleted() && !zone->IsCompletionRegistered();
  // If a complete zone is judged before an incomplete one, `_shouldNotify` ends false but this
  // stays true, so the badge isn't put out.
  _zoneIsComplete |= _shouldNotify;
  NotificationStateChanged.Invoke(_zoneIsComplete);
}

void RoadmapNotificationListener::OnNotificationConsumed() {
  _shouldNotify = _zoneIsComplete = false;
  NotificationStateChanged.Invoke(false);
}

}  // namespace screens
