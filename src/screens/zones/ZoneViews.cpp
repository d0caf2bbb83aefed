#include "screens/zones/ZoneViews.h"

#include "inn/HotelController.h"

namespace screens {

ENGINE_TYPE_AS(ZoneViews::View, ZoneViewType) {
  type.Field("zone", &ZoneViews::View::zone);
  type.Field("settings", &ZoneViews::View::settings);
}
ENGINE_TYPE(ZoneViews) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_views);
  ENGINE_METHODS(ShowCurrentZone);
}

using inn::HotelController;

void ZoneViews::OnStart() {
  HotelController::Instance()->CurrentZoneChanged.Add(this, &ZoneViews::ShowCurrentZone);
  ShowCurrentZone();
}

void ZoneViews::ShowCurrentZone() {
  for (const View& view : _views) {
    if (view.zone == HotelController::Instance()->CurrentZone()) {
      Get<toolkit::CameraDrag>()->Initialize(view.settings);
    }
  }
}

}  // namespace screens
