/*
 * Works out what a camera sees at a given depth and, from that, where its centre may move without
 * showing anything beyond `frontMoveBounds`. `GetBoundsForCamera` gets the view from
 * `ComputeBounds`, which has `ViewAt` measure two depths. The rest registers the settings for
 * scenes.
 */
#include "toolkit/CameraSettings.h"

#include "engine/core/SceneObject.h"
#include "engine/world/Camera.h"

namespace toolkit {

using engine::Vec3;

static Bounds ViewAt(const engine::Camera& camera, float distance) {
  // Two opposite corners of the screen, taken into the world at the same distance, span the
  // visible area there.
  engine::Rect pixels = camera.PixelRect();
  return Bounds::Between(camera.ScreenToWorld({0, 0, distance}),
                         camera.ScreenToWorld({pixels.width, pixels.height, distance}));
}

void CameraSettings::ComputeBounds(const engine::Camera& camera, Bounds& backBounds,
                                   Bounds& frontBounds) const {
  backBounds = ViewAt(camera, camera.Near());
  // `boundsPlaneDepth` is a world z, while `ViewAt` wants a distance from the camera: with the
  // plane at 0 and the camera at -10 that is 10. This counts on a camera that looks along z.
  frontBounds = ViewAt(camera, boundsPlaneDepth - camera.Owner()->Position().z);
}

Bounds CameraSettings::GetBoundsForCamera(const engine::Camera& camera) const {
  Bounds back, view;
  ComputeBounds(camera, back, view);
  Vec3 half{view.extents.x, view.extents.y};
  // The edge of the view must stop at the edge of the bounds, so the centre stops half a view
  // earlier. Bounds from 0 to 20 and a view 8 wide leave the centre 4 to 16. The order of the two
  // holds only while the view fits into the bounds.
  Vec3 min = frontMoveBounds.Min() + half, max = frontMoveBounds.Max() - half;
  // Both corners get the same z, so the result is flat.
  return Bounds::Between({min.x, min.y, view.center.z}, {max.x, max.y, view.center.z});
}

ENGINE_ENUM(CameraSettings::DragAxis, Horizontal, Vertical, All);
ENGINE_ENUM(FocusAxis, None, X, Y, XY, Z, Everything);

ENGINE_TYPE(Bounds) {
  type.Field("center", &Bounds::center);
  type.Field("extents", &Bounds::extents);
}

ENGINE_TYPE(CameraSettings) {
  type.Field("position", &CameraSettings::position);
  type.Field("rotation", &CameraSettings::rotation);
  type.Field("cullingMask", &CameraSettings::cullingMask);
  type.Field("fov", &CameraSettings::fov);
  type.Field("nearClipPlane", &CameraSettings::nearClipPlane);
  type.Field("farClipPlane", &CameraSettings::farClipPlane);
  type.Field("boundsPlaneDepth", &CameraSettings::boundsPlaneDepth);
  type.Field("focusTime", &CameraSettings::focusTime);
  type.Field("focusTimeEaseModifier", &CameraSettings::focusTimeEaseModifier);
  type.Field("draggableAxis", &CameraSettings::draggableAxis);
  type.Field("backMoveBounds", &CameraSettings::backMoveBounds);
  type.Field("frontMoveBounds", &CameraSettings::frontMoveBounds);
}

ENGINE_TYPE(FocusSettings) {
  type.Field("useTimeFromCameraData", &FocusSettings::useTimeFromCameraData);
  type.Field("time", &FocusSettings::time);
  type.Field("useTimeCurveModifierFromCameraData",
             &FocusSettings::useTimeCurveModifierFromCameraData);
  type.Field("timeCurveModifier", &FocusSettings::timeCurveModifier);
  type.Field("timeEaseModifier", &FocusSettings::timeEaseModifier);
  type.Field("fov", &FocusSettings::fov);
  type.Field("positionAxis", &FocusSettings::positionAxis);
  type.Field("positionOffset", &FocusSettings::positionOffset);
  type.Field("positionResetAxis", &FocusSettings::positionResetAxis);
  type.Field("rotationAxis", &FocusSettings::rotationAxis);
  type.Field("rotation", &FocusSettings::rotation);
}

}  // namespace toolkit
