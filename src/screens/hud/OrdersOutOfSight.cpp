#include "screens/hud/OrdersOutOfSight.h"

#include "engine/world/Camera.h"
#include "framework/tools/Tovra.h"
#include "inn/HotelController.h"
#include "screens/ServiceRequestView.h"
#include "toolkit/camera/CameraDrag.h"

namespace screens {

ENGINE_TYPE(OrdersOutOfSight) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_above, _below);
  ENGINE_METHODS(Look);
}

namespace {

constexpr double kCheckSeconds = 0.5;
constexpr float kMoveSeconds = 0.5f;
// Of the view's height: what the home screen's buttons leave free.
constexpr float kLowest = 0.1f, kHighest = 0.92f;

}  // namespace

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
  if (hotel->CurrentZone() != hotel->GetZoneData(0)) return;
  for (ServiceRequestView* order : engine::FindAll<ServiceRequestView>()) {
    float height = engine::Camera::Main()->WorldToViewport(order->Owner()->Position()).y;
    if (height < kLowest || height > kHighest) _order = order->Owner();
  }
}

void OrdersOutOfSight::Look() {
  auto* camera = framework::Tovra::CameraDrag();
  if (!_order || !camera) return;
  camera->FocusSmoothly(_order->Position().XY(), {.useTimeFromCameraData = false,
                                                  .time = kMoveSeconds,
                                                  .positionAxis = toolkit::FocusAxis::Y});
}

}  // namespace screens
