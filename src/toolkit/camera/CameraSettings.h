#pragma once

#include "engine/core/Layers.h"
#include "engine/motion/Curve.h"
#include "toolkit/camera/Bounds.h"
#include "toolkit/tweens/EasingCurves.h"

namespace engine {
class Camera;
}

namespace toolkit {

// How the camera shows a scene, and how far the player may drag it.
struct CameraSettings {
  enum class DragAxis { Horizontal, Vertical, All };
  enum class Side { Top, Left, Right, Bottom };

  bool HasSetBounds() const;
  // Takes over how the camera stands now.
  void SetDefaultSettings(const engine::Camera& camera);
  // Moves one side of both move bounds to where the camera's view ends.
  void SetSideOfBounds(const engine::Camera& camera, Side side);
  // The low side counts first: within inverted bounds a position goes to the far one.
  static engine::Vec3 GetClampedPosition(engine::Vec3 position, const Bounds& bounds);

  // What the camera sees at its near plane and at the bounds plane.
  void ComputeBounds(const engine::Camera& camera, Bounds& backBounds, Bounds& frontBounds) const;
  // Where its centre may go for the view to stay inside `frontMoveBounds`. Where these are smaller
  // than the view, the extents are negative.
  Bounds GetBoundsForCamera(const engine::Camera& camera) const;

  engine::Vec3 position;
  engine::Quat rotation;
  engine::LayerMask cullingMask;
  float fov = 60;
  float nearClipPlane = 0.3f, farClipPlane = 1000;
  float boundsPlaneDepth = 0;  // z of the plane that the finger holds on to
  float focusTime = 0;
  EasingCurves::List focusTimeEaseModifier = EasingCurves::List::Linear;
  DragAxis draggableAxis = DragAxis::Horizontal;
  Bounds backMoveBounds, frontMoveBounds;
};

// Axes that a focus moves along or turns about; combined by adding.
enum class FocusAxis { None = 0, X = 1, Y = 2, XY = 3, Z = 4, Everything = 7 };
inline bool Has(FocusAxis axes, FocusAxis axis) {
  return (static_cast<int>(axes) & static_cast<int>(axis)) != 0;
}

// How the camera turns to one thing of a scene.
struct FocusSettings {
  float Time(const CameraSettings& scene) const {
    return useTimeFromCameraData ? scene.focusTime : time;
  }
  EasingCurves::List TimeEaseModifier(const CameraSettings& scene) const {
    return useTimeCurveModifierFromCameraData ? scene.focusTimeEaseModifier : timeEaseModifier;
  }

  bool useTimeFromCameraData = true;
  float time = 0;
  bool useTimeCurveModifierFromCameraData = true;
  engine::Curve timeCurveModifier;  // counts before the ease unless it is empty
  EasingCurves::List timeEaseModifier = EasingCurves::List::Linear;
  float fov = 0;  // 0: as it is
  FocusAxis positionAxis = FocusAxis::X;
  engine::Vec2 positionOffset;
  FocusAxis positionResetAxis = FocusAxis::Everything;
  FocusAxis rotationAxis = FocusAxis::None;
  engine::Vec3 rotation;  // degrees
};

}  // namespace toolkit
