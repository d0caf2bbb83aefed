/*
 * Maps points between world, viewport and screen, and says what a camera sees and how it projects.
 * Conversions from the world go through ToView, which measures along the axes of a cached pose,
 * and HalfHeight, the one place where orthographic and perspective conversions differ. Screen
 * conversions add PixelRect on top of the viewport ones. Enabled cameras are listed in state of
 * the game run, from which Main picks.
 */
#include "engine/world/Camera.h"

#include "engine/app/Input.h"
#include "engine/core/GameRun.h"
#include "engine/graphics/RenderTarget.h"

namespace engine {

namespace {

struct RunningCameras {
  std::vector<Camera*> all;
};

}  // namespace

ENGINE_TYPE(Camera) {
  type.Base<Component>();
  ENGINE_FIELDS(_orthographic, _size, _fieldOfView, _near, _far, _cullingMask, _depth, _viewport,
                _background);
}

std::optional<Vec3> Ray::Meet(Vec3 pointOnPlane, Vec3 normal) const {
  float slope = direction.Dot(normal);
  // A ray nearly parallel to the plane has no usable meeting point, and dividing by so small a
  // slope would throw it far off.
  if (std::fabs(slope) < 1e-6f) return std::nullopt;
  float distance = (pointOnPlane - origin).Dot(normal) / slope;
  if (distance < 0) return std::nullopt;
  return At(distance);
}

Camera* Camera::Main() {
  Camera* main = nullptr;
  for (Camera* camera : State<RunningCameras>().all) {
    if (camera->_target) continue;
    // Among equal depths the camera enabled first wins, since only a strictly lower one replaces
    // it.
    if (!main || camera->_depth < main->_depth) main = camera;
  }
  return main;
}

void Camera::OnEnable() {
  State<RunningCameras>().all.push_back(this);
}
void Camera::OnDisable() {
  std::erase(State<RunningCameras>().all, this);
}

void Camera::SetClipPlanes(float near, float far) {
  _near = near;
  _far = far;
}

Rect Camera::PixelRect() const {
  float width = static_cast<float>(_target ? _target->Width() : Screen::Width());
  float height = static_cast<float>(_target ? _target->Height() : Screen::Height());
  return {_viewport.x * width, _viewport.y * height, _viewport.width * width,
          _viewport.height * height};
}

float Camera::Aspect() const {
  if (_aspect > 0) return _aspect;
  Rect pixels = PixelRect();
  // Falls back to 1 for an empty rectangle, so that callers never divide by zero.
  return pixels.width > 0 && pixels.height > 0 ? pixels.width / pixels.height : 1;
}

const Camera::Pose& Camera::CurrentPose() const {
  const Mat4& world = Owner()->WorldMatrix();
  // The pose is worked out anew only when the object's move count differs from the stored one. The
  // axes come from the rotation rather than the matrix, which keeps the object's scale out of
  // distances along the view.
  if (!_pose.valid || _pose.moveCount != Owner()->MoveCount()) {
    Quat rotation = Owner()->Rotation();
    _pose = {{world.m[12], world.m[13], world.m[14]},
             rotation * Vec3{1, 0, 0},
             rotation * Vec3{0, 1, 0},
             rotation * Vec3{0, 0, 1},
             Owner()->MoveCount(),
             true};
  }
  return _pose;
}

Vec3 Camera::ToView(Vec3 world) const {
  const Pose& pose = CurrentPose();
  Vec3 way = world - pose.position;
  return {way.Dot(pose.right), way.Dot(pose.up), way.Dot(pose.forward)};
}

float Camera::HalfHeight(float distance) const {
  // With a field of view of 90 degrees, the tangent of 45 degrees is 1, so at distance 10 the half
  // height is 10. An orthographic camera ignores the distance.
  return _orthographic ? _size : std::tan(_fieldOfView * kDegToRad * 0.5f) * distance;
}

Vec3 Camera::WorldToViewport(Vec3 world) const {
  Vec3 view = ToView(world);
  float half = HalfHeight(view.z);
  // In perspective a point level with the camera has no height to divide by, so it counts as the
  // middle. Behind the camera `half` is negative and x and y come out mirrored; callers must look
  // at z to tell.
  if (half == 0) return {0.5f, 0.5f, view.z};
  return {0.5f + 0.5f * view.x / (half * Aspect()), 0.5f + 0.5f * view.y / half, view.z};
}

// The inverse of WorldToViewport, with z as the distance along the view. In perspective z must not
// be 0, or every point falls onto the camera itself.
Vec3 Camera::ViewportToWorld(Vec3 viewport) const {
  const Pose& pose = CurrentPose();
  float half = HalfHeight(viewport.z);
  return pose.position + pose.right * ((viewport.x * 2 - 1) * half * Aspect()) +
         pose.up * ((viewport.y * 2 - 1) * half) + pose.forward * viewport.z;
}

Vec3 Camera::ScreenToViewport(Vec3 screen) const {
  Rect pixels = PixelRect();
  if (pixels.width <= 0 || pixels.height <= 0) return {0.5f, 0.5f, screen.z};
  return {(screen.x - pixels.x) / pixels.width, (screen.y - pixels.y) / pixels.height, screen.z};
}

Vec3 Camera::ViewportToScreen(Vec3 viewport) const {
  Rect pixels = PixelRect();
  return {pixels.x + viewport.x * pixels.width, pixels.y + viewport.y * pixels.height, viewport.z};
}

Vec3 Camera::WorldToScreen(Vec3 world) const {
  return ViewportToScreen(WorldToViewport(world));
}
Vec3 Camera::ScreenToWorld(Vec3 screen) const {
  return ViewportToWorld(ScreenToViewport(screen));
}

Ray Camera::ViewportRay(Vec2 viewport) const {
  // Two points one unit of depth apart give the direction for both projections: parallel rays when
  // orthographic, spreading ones in perspective. The ray starts on the near plane.
  Vec3 near = ViewportToWorld({viewport.x, viewport.y, _near});
  Vec3 further = ViewportToWorld({viewport.x, viewport.y, _near + 1});
  return {near, (further - near).Normalized()};
}

Vec3 Camera::ScreenToPlane(Vec2 screen, float z) const {
  Ray ray = ScreenRay(screen);
  if (auto point = ray.Meet({0, 0, z}, {0, 0, 1})) return *point;
  return ray.At(std::fabs(z - ray.origin.z));
}

float Camera::DistanceTo(Vec3 world) const {
  const Pose& pose = CurrentPose();
  return (world - pose.position).Dot(pose.forward);
}

bool Camera::Sees(Vec3 center, float radius) const {
  Vec3 view = ToView(center);
  if (view.z + radius < _near || view.z - radius > _far) return false;
  // The sides of a perspective view lean by its half angle.
  float y = HalfHeight(1), x = y * Aspect();
  if (_orthographic) return std::fabs(view.x) <= x + radius && std::fabs(view.y) <= y + radius;
  // The margin grows because the radius is measured at right angles to the leaning side. At a half
  // angle of 45 degrees and an aspect of 1, a radius of 1 allows about 1.41 sideways.
  return std::fabs(view.x) <= x * view.z + radius * std::sqrt(1 + x * x) &&
         std::fabs(view.y) <= y * view.z + radius * std::sqrt(1 + y * y);
}

Mat4 Camera::ViewProjection() const {
  const Pose& pose = CurrentPose();
  // The camera looks along +z but the projection expects -z ahead, hence the backward axis `b`.
  // The matrix is laid out column by column, with the move to the camera's origin last.
  Vec3 r = pose.right, u = pose.up, b = -pose.forward, p = pose.position;
  Mat4 view{
      {r.x, u.x, b.x, 0, r.y, u.y, b.y, 0, r.z, u.z, b.z, 0, -r.Dot(p), -u.Dot(p), -b.Dot(p), 1}};
  float half = _size, aspect = Aspect();
  return (_orthographic ? Mat4::Ortho(-half * aspect, half * aspect, -half, half, _near, _far)
                        : Mat4::Perspective(_fieldOfView, aspect, _near, _far)) *
         view;
}

}  // namespace engine
