/*
 * Tells where an actor stands on the stage, and places objects at a share of the screen's width.
 * Point turns a ScreenAlign into an index into _positions, and falls back to the stage's own
 * object where that entry is lacking or empty.
 */
#include "narrative/dialogue/NStageController.h"

#include "engine/app/Input.h"
#include "engine/world/Camera.h"

namespace narrative {

using engine::Vec3;

const engine::SceneObject* NStageController::Point(ScreenAlign align) const {
  size_t index = static_cast<size_t>(align);
  // None is 3, so with three points it lies past the end and gives the stage itself.
  return index < _positions.size() && _positions[index] ? _positions[index].Get() : Owner();
}

Vec3 NStageController::GetStagePositionScale(ScreenAlign align) const {
  return align == ScreenAlign::None ? Vec3{1, 1, 1} : Point(align)->LocalScale();
}

bool NStageController::IsPointUsingAbsoluteScale(ScreenAlign align) const {
  if (align == ScreenAlign::None) return false;
  auto* place = Point(align)->Get<SetXPositionAspectRatioDependant>();
  return place && place->UseAbsoluteScale();
}

void SetXPositionAspectRatioDependant::OnCreate() {
  engine::Camera* camera = engine::Camera::Main();
  if (!camera) return;
  Vec3 place = Owner()->Position();
  // The screen's edges are measured at the object's own depth, since a perspective view widens
  // with distance.
  float distance = place.z - camera->Owner()->Position().z;
  float width = static_cast<float>(engine::Screen::Width());
  float left = camera->ScreenToWorld({0, 0, distance}).x;
  float right = camera->ScreenToWorld({width, 0, distance}).x;
  // With edges at -4 and 4, a screenRange of 25 gives -4 + 8 * 0.25 = -2.
  Owner()->SetPosition(
      {left + (right - left) * 0.01f * static_cast<float>(screenRange), place.y, place.z});
}

ENGINE_ENUM(ScreenAlign, Left, Center, Right, None);

ENGINE_TYPE(NStageController) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_positions);
}
ENGINE_TYPE(SetXPositionAspectRatioDependant) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(screenRange, useAbsoluteScale);
}

}  // namespace narrative
