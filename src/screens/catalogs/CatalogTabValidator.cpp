/*
 * Judges a tab by asking the hotel about the zone with the same index, so tabs must stand in the
 * order of the zones.
 */
#include "screens/catalogs/CatalogTabValidator.h"

#include "inn/HotelController.h"
#include "inn/messages/GameplayMessages.h"

namespace screens {

ENGINE_TYPE(CatalogTabValidator) {
  type.Base<engine::Component>();
}
ENGINE_TYPE(ZoneUnlockedTabValidator) {
  type.Base<CatalogTabValidator>();
}
ENGINE_TYPE(ZoneUnlockedTablClickValidator) {
  type.Base<CatalogTabValidator>();
}

using inn::HotelController;

bool ZoneUnlockedTabValidator::IsValid(int tabIndex) {
  return HotelController::Instance()->IsZoneUnlocked(tabIndex);
}

bool ZoneUnlockedTablClickValidator::IsValid(int tabIndex) {
  // Without a hotel the click is refused and nothing is published, as there is no zone to name.
  if (!HotelController::IsInstanceAvailable()) return false;
  auto* hotel = HotelController::Instance();
  if (hotel->IsZoneUnlocked(tabIndex)) return true;
  toolkit::EventBus::Instance().PublishEvent(
      this, inn::ZoneLockedTriggered{.Zone = hotel->GetZoneData(tabIndex)});
  return false;
}

}  // namespace screens
