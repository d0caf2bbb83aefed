#include "screens/hud/InnView.h"

#include "engine/core/SceneObject.h"
#include "engine/world/Camera.h"
#include "framework/tools/Tovra.h"
#include "inn/HotelController.h"
#include "toolkit/camera/CameraDrag.h"

namespace screens {

namespace {

constexpr float kMoveSeconds = 0.5f;
// Of the view's height: what the home screen's buttons leave free.
constexpr float kLowest = 0.1f, kHighest = 0.92f;

}  // namespace

bool InnView::Shows(const engine::SceneObject& object) {
  engine::Vec3 place = engine::Camera::Main()->WorldToViewport(object.Position());
  return place.x > 0 && place.x < 1 && place.y >= kLowest && place.y <= kHighest;
}

void InnView::TurnTo(const engine::SceneObject& object) {
  auto* hotel = inn::HotelController::Instance();
  hotel->SelectZone(hotel->GetZoneData(0));
  auto* camera = framework::Tovra::CameraDrag();
  if (!camera) return;
  camera->FocusSmoothly(object.Position().XY(), {.useTimeFromCameraData = false,
                                                 .time = kMoveSeconds,
                                                 .positionAxis = toolkit::FocusAxis::Y});
}

}  // namespace screens
