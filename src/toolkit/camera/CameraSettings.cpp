/*
 * Measures which rectangle of the world a camera sees at a given depth and derives the limits for
 * dragging from it. ComputeBounds takes the view at two depths; SetSideOfBounds stores edges of
 * these views in the move bounds. GetBoundsForCamera then shrinks the front bounds to the range of
 * the view's centre, a form that GetClampedPosition can apply to a position.
 */
#include "toolkit/camera/CameraSettings.h"

#include "engine/core/SceneObject.h"
#include "engine/world/Camera.h"

namespace toolkit {

using engine::Vec3;

static Bounds ViewAt(const engine::Camera& camera, float distance) {
  engine::Rect pixels = camera.PixelRect();
  return Bounds::Between(camera.ScreenToWorld({0, 0, distance}),
                         camera.ScreenToWorld({pixels.width, pixels.height, distance}));
}

void CameraSettings::ComputeBounds(const engine::Camera& camera, Bounds& backBounds,
                                   Bounds& frontBounds) const {
  backBounds = ViewAt(camera, camera.Near());
  // ScreenToWorld is given a distance from the camera, so the plane's world z is made relative:
  // plane at 0 and camera at -10 give 10.
  frontBounds = ViewAt(camera, boundsPlaneDepth - camera.Owner()->Position().z);
}

Bounds CameraSettings::GetBoundsForCamera(const engine::Camera& camera) const {
  Bounds back, view;
  ComputeBounds(camera, back, view);
  // Half the view is taken off each side: bounds of -10..10 and a view 8 wide leave -6..6 for the
  // centre. Bounds of -3..3 would give 1..-1, which is inverted.
  Vec3 half{view.extents.x, view.extents.y};
  Vec3 min = frontMoveBounds.Min() + half, max = frontMoveBounds.Max() - half;
  return Bounds::Between({min.x, min.y, view.center.z}, {max.x, max.y, view.center.z});
}

bool CameraSettings::HasSetBounds() const {
  // Bounds that are flat in either direction count as unset.
  return frontMoveBounds.extents.x != 0 && frontMoveBounds.extents.y != 0;
}

void CameraSettings::SetDefaultSettings(const engine::Camera& camera) {
  position = camera.Owner()->Position();
  rotation = camera.Owner()->Rotation();
  cullingMask = camera.CullingMask();
  fov = camera.FieldOfView();
  nearClipPlane = camera.Near();
  farClipPlane = camera.Far();
}

void CameraSettings::SetSideOfBounds(const engine::Camera& camera, Side side) {
  Bounds back, front;
  ComputeBounds(camera, back, front);
  // The first call starts from the whole view, so the three sides that weren't asked for get
  // usable values too. The front bounds decide for both.
  if (!HasSetBounds()) {
    backMoveBounds = back;
    frontMoveBounds = front;
  }
  auto move = [side](Bounds& bounds, const Bounds& view) {
    Vec3 min = bounds.Min(), max = bounds.Max();
    switch (side) {
      case Side::Top:
        max.y = view.Max().y;
        break;
      case Side::Left:
        min.x = view.Min().x;
        break;
      case Side::Right:
        max.x = view.Max().x;
        break;
      case Side::Bottom:
        min.y = view.Min().y;
        break;
    }
    // Both corners go to the view's depth, so the stored bounds are flat and follow a changed
    // plane.
    min.z = max.z = view.center.z;
    bounds = Bounds::Between(min, max);
  };
  move(backMoveBounds, back);
  move(frontMoveBounds, front);
}

Vec3 CameraSettings::GetClampedPosition(Vec3 position, const Bounds& bounds) {
  auto clamp = [](float value, float min, float max) {
    // With inverted bounds of 1..-1, 0 becomes 1 and 3 becomes -1.
    return value < min ? min : value > max ? max : value;
  };
  Vec3 min = bounds.Min(), max = bounds.Max();
  return {clamp(position.x, min.x, max.x), clamp(position.y, min.y, max.y), position.z};
}

ENGINE_ENUM(CameraSettings::DragAxis, Horizontal, Vertical, All);
ENGINE_ENUM(FocusAxis, None, X, Y, XY, Z, Everything);

ENGINE_TYPE(Bounds) {
  ENGINE_FIELDS(center, extents);
}

ENGINE_TYPE(CameraSettings) {
  ENGINE_FIELDS(position, rotation, cullingMask, fov, nearClipPlane, farClipPlane, boundsPlaneDepth,
                focusTime, focusTimeEaseModifier, draggableAxis, backMoveBounds, frontMoveBounds);
}

ENGINE_TYPE(FocusSettings) {
  ENGINE_FIELDS(useTimeFromCameraData, time, useTimeCurveModifierFromCameraData, timeCurveModifier,
                timeEaseModifier, fov, positionAxis, positionOffset, positionResetAxis,
                rotationAxis, rotation);
}

}  // namespace toolkit
