/*
 * Looks twice a second for an order outside the free part of the view, and shows the pointer for
 * its side of the camera. The order found is kept, so that Look can turn the camera to it.
 */
#include "screens/hud/OrdersOutOfSight.h"

#include "engine/world/Camera.h"
#include "inn/HotelController.h"
#include "screens/ServiceRequestView.h"
#include "screens/hud/InnView.h"

namespace screens {

ENGINE_TYPE(OrdersOutOfSight) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_above, _below);
  ENGINE_METHODS(Look);
}

static constexpr double kCheckSeconds = 0.5;

void OrdersOutOfSight::OnEnable() {
  StartRoutine(Watch());
}

engine::Routine OrdersOutOfSight::Watch() {
  while (true) {
    Find();
    _above->SetActive(_order &&
                      _order->Position().y > engine::Camera::Main()->Owner()->Position().y);
    _below->SetActive(_order && !_above->IsActiveSelf());
    co_await engine::Seconds(kCheckSeconds);
  }
}

void OrdersOutOfSight::Find() {
  _order = nullptr;
  auto* hotel = inn::HotelController::Instance();
  // In other zones no order is kept, and both pointers go off.
  if (hotel->CurrentZone() != hotel->GetZoneData(0)) return;
  for (ServiceRequestView* order : engine::FindAll<ServiceRequestView>()) {
    // The loop goes on after a hit, so with several out of sight the last one found is pointed to.
    if (!InnView::Shows(*order->Owner())) _order = order->Owner();
  }
}

void OrdersOutOfSight::Look() {
  if (_order) InnView::TurnTo(*_order);
}

}  // namespace screens
