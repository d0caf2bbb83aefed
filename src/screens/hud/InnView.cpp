/*
 * Tests whether an object lies in the part of the screen that the home screen's buttons leave
 * free, and turns the camera to an object. The test projects the world position through the main
 * camera, while the turn goes through the camera drag.
 */
#include "screens/hud/InnView.h"

#include "engine/core/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/world/Camera.h"
#include "framework/tools/Tovra.h"
#include "inn/HotelController.h"
#include "screens/hud/HomeScreen.h"
#include "toolkit/camera/CameraDrag.h"

namespace screens {

namespace {

constexpr float kMoveSeconds = 0.5f;
// What the home screen's buttons cover at the screen's edges, in its canvas's units.
constexpr float kCoveredBelow = 370, kCoveredAbove = 270;

}  // namespace

bool InnView::Shows(const engine::SceneObject& object) {
  auto* home = engine::FindFirst<HomeScreen>(true);
  // Without a home screen everything counts as shown, even what the camera doesn't see.
  if (!home) return true;
  auto* canvas = engine::Canvas::Of(home->Owner());
  engine::Vec2 size = canvas->PixelRect().Size();
  // Turns canvas units into pixels: at a scale of 2 the lowest 740 and the topmost 540 pixels
  // count as covered.
  float unit = canvas->ScaleFactor();
  engine::Vec3 place = engine::Camera::Main()->WorldToScreen(object.Position());
  return place.x > 0 && place.x < size.x && place.y >= kCoveredBelow * unit &&
         place.y <= size.y - kCoveredAbove * unit;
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
