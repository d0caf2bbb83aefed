#pragma once

#include <functional>
#include <memory>

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/ui/PointerEvent.h"
#include "toolkit/camera/CameraSettings.h"
#include "toolkit/camera/TapPassage.h"

namespace toolkit {

class Tween;

// Something that the camera can turn to.
class IFocusable {
 public:
  virtual ~IFocusable() = default;
  virtual engine::Vec3 FocusPosition() const = 0;
  virtual const FocusSettings& Focus() const = 0;
};

// Lets the player drag the camera on its object, within a scene's bounds, and moves it to things
// and back. `Tovra::CameraDrag()`. Touches come from a surface over the whole view; taps go on to
// what lies behind it. Call `Initialize` for each scene: nothing moves before.
class CameraDrag : public engine::Component {
 public:
  // Where the camera may be dragged.
  enum class DragDirection { Left, Right, Up, Down, All, None };
  using Callback = std::function<void()>;

  // Puts the camera into the scene's place, or beside what the scene has in focus.
  void Initialize(const CameraSettings& settings, const IFocusable* focused = nullptr);
  const CameraSettings& Settings() const { return _settings; }
  // After the view has changed its size.
  void RefreshBounds();

  // The Picture over the whole view, behind all buttons, that touches come from.
  void SetSurface(engine::SceneObject* surface);

  bool Dragging() const { return _dragging && _draggableDirection != DragDirection::None; }
  void SetDragging(bool dragging) { _dragging = dragging; }
  DragDirection DraggableDirection() const { return _draggableDirection; }
  void SetDraggableDirection(DragDirection direction) { _draggableDirection = direction; }
  bool RestrictPositionInsideBounds() const { return _restrictPositionInsideBounds; }
  // Without bounds there is no dragging either.
  void SetRestrictPositionInsideBounds(bool restrict);

  engine::Vec3 Position() const { return Owner()->Position(); }
  // Kept within the bounds.
  void SetPosition(engine::Vec3 position);
  engine::Quat Rotation() const { return Owner()->Rotation(); }
  void SetRotation(engine::Quat rotation) { Owner()->SetRotation(rotation); }
  float FOV() const;
  void SetFOV(float degrees);
  engine::Vec3 PositionBeforeBeginDrag() const { return _positionBeforeBeginDrag; }
  engine::Vec3 MoveDistanceSinceBeginDrag() const;

  // At once. `modifyProcessing` marks that a focus is in force until the camera returns.
  void Focus(const IFocusable& target, bool modifyProcessing);
  void Focus(const FocusSettings& focus, engine::Vec2 targetPosition, bool modifyProcessing);
  // A field of view of 0 leaves it.
  void Move(float fov, engine::Vec2 position, engine::Quat rotation);

  // Over the time that the focus tells. A new move takes the place of a running one, whose
  // `onFinish` is not called then.
  void FocusSmoothly(const IFocusable& target, bool modifyProcessing = false,
                     Callback onFinish = {});
  // Here the focus's field of view is how much closer the camera gets.
  void FocusSmoothly(engine::Vec2 targetPosition, const FocusSettings& focus,
                     bool modifyProcessing = false, Callback onFinish = {});

  // Back to the scene's view, on the axes given or on those that the last focus names.
  void ResetToStateBeforeFocus();
  void ResetToStateBeforeFocus(FocusAxis positionResetAxis);
  void ResetToStateBeforeFocusSmoothly(Callback onFinish = {});
  void ResetToStateBeforeFocusSmoothly(FocusAxis positionResetAxis, Callback onFinish = {});
  void ResetStateWithoutMove() { SetProcessingFocus(false); }
  // The place to return to is the current one.
  void UpdateStateToCurrentState() { _positionBeforeFocus = Position(); }

  bool Moving() const { return _moving; }
  bool Focusing() const { return _focusing; }
  bool ResettingFocus() const { return _resettingFocus; }
  bool ProcessingFocus() const { return _processingFocus; }
  void SetProcessingFocus(bool processing);

  // `a`, with those coordinates of `b` that the axes name.
  static engine::Vec2 ValidateTargetPosition(engine::Vec2 a, engine::Vec2 b, FocusAxis axis) {
    return {Has(axis, FocusAxis::X) ? b.x : a.x, Has(axis, FocusAxis::Y) ? b.y : a.y};
  }
  // Looking at `position`, turned by `offset` degrees; about the axes given only.
  engine::Quat ComputeLookRotation(engine::Vec3 position, engine::Vec3 offset,
                                   FocusAxis lookAxis) const;

  // A drag began or moved the camera.
  engine::Event<> onDrag;

  void OnCreate() override;
  void OnLateFrame() override;

 private:
  ENGINE_DESCRIBED(CameraDrag);
  void MeasureBounds();

  struct View {
    float fov;
    engine::Vec3 position;
    engine::Quat rotation;
  };

  void OnPointerDown(engine::PointerEvent& event);
  void OnPointerUp(engine::PointerEvent& event) { _taps.Release(event); }
  void OnPointerClick(engine::PointerEvent& event) { _taps.Click(event); }
  void OnBeginDrag(engine::PointerEvent& event);
  void OnDrag(engine::PointerEvent& event);
  void OnEndDrag(engine::PointerEvent& event);
  bool TakesDrag(const engine::PointerEvent& event) const;
  bool Allows(engine::Vec2 fingerMove) const;

  void BeginFocus(bool modifyProcessing);
  View ViewOf(const FocusSettings& focus, engine::Vec2 target) const;
  View ViewBeforeFocus(FocusAxis axis) const;
  FocusAxis LastResetAxis() const;
  void MoveSmoothly(View target, float time, const engine::Curve& curve, EasingCurves::List ease,
                    Callback onFinish);
  void StopMoving();

  engine::Ref<engine::SceneObject> eventsHandlerImage;
  bool inertia = true;
  float decelerationRate = 0.135f;

  engine::Ref<engine::Camera> _camera;
  CameraSettings _settings;
  bool _initialized = false;
  bool _restrictPositionInsideBounds = true;
  Bounds _movementBounds;
  float _orthographicSize = 0;  // half the height seen at the bounds plane

  TapPassage _taps;
  bool _dragging = false;
  DragDirection _draggableDirection = DragDirection::All;
  engine::Vec2 _velocity;
  engine::Vec3 _previousPosition, _positionBeforeBeginDrag;

  std::shared_ptr<Tween> _smoothMovementTween;
  bool _moving = false, _focusing = false, _resettingFocus = false, _processingFocus = false;
  engine::Vec3 _positionBeforeFocus;
  engine::Ref<const IFocusable> _lastFocused;
};

}  // namespace toolkit
