#include "screens/hud/OrdersOutOfSight.h"

#include "engine/ui/Canvas.h"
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
// What the home screen's buttons cover at the screen's edges, in the canvas's units.
constexpr float kCoveredBelow = 370, kCoveredAbove = 270;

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
  auto* canvas = engine::Canvas::Of(Owner());
  float scale = canvas->ScaleFactor();
  float lowest = kCoveredBelow * scale;
  float highest = canvas->PixelRect().height - kCoveredAbove * scale;
  for (ServiceRequestView* order : engine::FindAll<ServiceRequestView>()) {
    float height = engine::Camera::Main()->WorldToScreen(order->Owner()->Position()).y;
    if (height < lowest || height > highest) _order = order->Owner();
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
