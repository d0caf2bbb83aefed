#pragma once

#include <memory>
#include <optional>

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/core/Layers.h"
#include "engine/core/Math.h"

namespace engine {

class DrawList;
class RenderTarget;

struct Ray {
  Vec3 origin;
  Vec3 direction;  // of length 1

  Vec3 At(float distance) const { return origin + direction * distance; }
  // Where it meets the plane, if it does so ahead.
  std::optional<Vec3> Meet(Vec3 pointOnPlane, Vec3 normal) const;
};

// Shows the world from its object's place, looking along +z. Screen points are pixels from the
// lower left corner of what it draws to, their z being the distance along the view; viewport points
// run from 0 to 1 over what it shows.
class Camera : public Component {
 public:
  // The one that shows the game: of those running and drawing to the screen, the lowest.
  static Camera* Main();

  void OnEnable() override;
  void OnDisable() override;

  void SetOrthographic(bool orthographic) { _orthographic = orthographic; }
  // Half of the height that an orthographic camera sees.
  float OrthographicSize() const { return _size; }
  void SetOrthographicSize(float size) { _size = size; }
  // Vertical, in degrees.
  float FieldOfView() const { return _fieldOfView; }
  void SetFieldOfView(float degrees) { _fieldOfView = degrees; }
  float Near() const { return _near; }
  float Far() const { return _far; }
  void SetClipPlanes(float near, float far);
  LayerMask CullingMask() const { return _cullingMask; }
  void SetCullingMask(LayerMask mask) { _cullingMask = mask; }
  // Cameras draw from the lowest to the highest.
  float Depth() const { return _depth; }
  void SetDepth(float depth) { _depth = depth; }
  // Of the screen or target, 0..1.
  void SetViewport(Rect viewport) { _viewport = viewport; }
  // None: what lower cameras drew stays.
  std::optional<Color> Background() const { return _background; }
  void SetBackground(std::optional<Color> color) { _background = color; }
  // None: the screen.
  const std::shared_ptr<RenderTarget>& Target() const { return _target; }
  void SetTarget(std::shared_ptr<RenderTarget> target) { _target = std::move(target); }
  // Width by height. That of the pixels, unless one was set above 0.
  float Aspect() const;
  Rect PixelRect() const;

  Vec3 WorldToScreen(Vec3 world) const;
  Vec3 ScreenToWorld(Vec3 screen) const;
  Vec3 WorldToViewport(Vec3 world) const;
  Vec3 ViewportToWorld(Vec3 viewport) const;
  Vec3 ScreenToViewport(Vec3 screen) const;
  Vec3 ViewportToScreen(Vec3 viewport) const;
  Ray ScreenRay(Vec2 screen) const { return ViewportRay(ScreenToViewport(screen).XY()); }
  Ray ViewportRay(Vec2 viewport) const;
  // The world point under a screen point in the plane of that z. For a camera that looks along the
  // plane: the point at its own distance from it.
  Vec3 ScreenToPlane(Vec2 screen, float z = 0) const;

  Vec3 Forward() const { return CurrentPose().forward; }
  // Along the view.
  float DistanceTo(Vec3 world) const;
  bool Sees(Vec3 center, float radius) const;
  Mat4 ViewProjection() const;

  // After the camera's drawables were collected; handlers may draw more.
  Event<Camera*, DrawList*> rendered;

 private:
  ENGINE_DESCRIBED(Camera);
  struct Pose {
    Vec3 position, right, up, forward;
    uint32_t moveCount = 0;
    bool valid = false;
  };
  const Pose& CurrentPose() const;
  Vec3 ToView(Vec3 world) const;
  // Half of the height seen at a distance.
  float HalfHeight(float distance) const;

  bool _orthographic = false;
  float _size = 5;
  float _fieldOfView = 60;
  float _near = 0.3f, _far = 1000;
  LayerMask _cullingMask;
  float _depth = 0;
  Rect _viewport{0, 0, 1, 1};
  std::optional<Color> _background = Color{0, 0, 0, 1};
  float _aspect = 0;
  std::shared_ptr<RenderTarget> _target;
  mutable Pose _pose;
};

}  // namespace engine
