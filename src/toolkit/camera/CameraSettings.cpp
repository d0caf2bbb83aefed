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
  frontBounds = ViewAt(camera, boundsPlaneDepth - camera.Owner()->Position().z);
}

Bounds CameraSettings::GetBoundsForCamera(const engine::Camera& camera) const {
  Bounds back, view;
  ComputeBounds(camera, back, view);
  Vec3 half{view.extents.x, view.extents.y};
  Vec3 min = frontMoveBounds.Min() + half, max = frontMoveBounds.Max() - half;
  return Bounds::Between({min.x, min.y, view.center.z}, {max.x, max.y, view.center.z});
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
