/*
 * Turns finger drags and focus requests into moves of the camera object. Pointer events from the
 * surface's trigger reach OnDrag, which shifts the camera through SetPosition, where the bounds
 * apply; OnLateFrame measures the speed meanwhile and lets the camera glide after release.
 * Focusing and resetting first work out a View, then hand it to Move, which sets it at once, or to
 * MoveSmoothly, which tweens it. While a tween runs, _moving holds off drags and glide. Initialize
 * supplies the settings and bounds that the rest relies on, so it comes first.
 */
#include "toolkit/camera/CameraDrag.h"

#include <algorithm>
#include <cmath>

#include "engine/app/Input.h"
#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"
#include "engine/ui/EventTrigger.h"
#include "engine/ui/Pointer.h"
#include "engine/world/Camera.h"
#include "framework/tools/Tovra.h"
#include "toolkit/tweens/TweenManager.h"

namespace toolkit {

using engine::PointerEvent;
using engine::Quat;
using engine::Time;
using engine::Vec2;
using engine::Vec3;

constexpr float kSlowestGlide = 1;  // world units a second, on each axis
// Serves twice: a smaller target value means that the field of view stays, and a smaller
// difference is not animated.
constexpr float kNoFieldOfView = 0.1f;

void CameraDrag::OnCreate() {
  _camera = Get<engine::Camera>();
  // With no surface set, this makes the direction None, so dragging is off until one is given.
  SetSurface(eventsHandlerImage);
  framework::Tovra::SetCameraDrag(this);
}

void CameraDrag::Initialize(const CameraSettings& settings, const IFocusable* focused) {
  _settings = settings;
  _initialized = true;
  _camera->SetCullingMask(settings.cullingMask);
  _camera->SetFieldOfView(settings.fov);
  _camera->SetClipPlanes(settings.nearClipPlane, settings.farClipPlane);
  Vec3 position = Position();
  // Depth and lens come before MeasureBounds, which works from the camera. This goes past
  // SetPosition, whose bounds are still those of the previous scene; x and y follow below, once
  // the new ones can clamp them.
  Owner()->SetPosition({position.x, position.y, settings.position.z});

  MeasureBounds();
  StopMoving();
  SetProcessingFocus(false);
  SetRotation(settings.rotation);
  SetPosition({focused ? focused->FocusPosition().x : settings.position.x, settings.position.y,
               settings.position.z});
  _velocity = {};
  // Keeps the jump to the new scene from being measured as drag speed.
  _previousPosition = Position();
}

void CameraDrag::MeasureBounds() {
  Bounds back, front;
  _settings.ComputeBounds(*_camera, back, front);
  _movementBounds = _settings.GetBoundsForCamera(*_camera);
  _orthographicSize = front.extents.y;
}

void CameraDrag::RefreshBounds() {
  if (!_initialized) return;
  MeasureBounds();
  // Setting the same position again pulls the camera inside the new bounds.
  SetPosition(Position());
}

void CameraDrag::SetRestrictPositionInsideBounds(bool restrict) {
  _restrictPositionInsideBounds = restrict;
  // Turning the restriction on again doesn't bring the direction back; SetDraggableDirection or
  // SetSurface has to.
  if (!restrict) _draggableDirection = DragDirection::None;
}

// Where the view is larger than the room, it stays in the middle.
static float Within(float value, float center, float extent) {
  // A negative extent would hand clamp a low end above its high end. With center 2 and extent 3, a
  // value of 7 becomes 5; with extent -1 it becomes 2.
  return extent < 0 ? center : std::clamp(value, center - extent, center + extent);
}

void CameraDrag::SetPosition(Vec3 position) {
  if (_restrictPositionInsideBounds && _initialized) {
    const Bounds& b = _movementBounds;
    position.x = Within(position.x, b.center.x, b.extents.x);
    position.y = Within(position.y, b.center.y, b.extents.y);
  }
  Owner()->SetPosition(position);
}

float CameraDrag::FOV() const {
  return _camera->FieldOfView();
}

void CameraDrag::SetFOV(float degrees) {
  _camera->SetFieldOfView(degrees);
}

Vec3 CameraDrag::MoveDistanceSinceBeginDrag() const {
  Vec3 way = Position() - _positionBeforeBeginDrag;
  return {std::fabs(way.x), std::fabs(way.y), std::fabs(way.z)};
}

// --- Taps: they belong to what lies behind the surface ---

void CameraDrag::SetSurface(engine::SceneObject* surface) {
  eventsHandlerImage = surface;
  _draggableDirection = surface ? DragDirection::All : DragDirection::None;
  if (!surface) return;
  auto* trigger = surface->Get<engine::EventTrigger>();
  if (!trigger) trigger = surface->Add<engine::EventTrigger>();
  // Cleared first, so that setting the same surface twice doesn't call the handlers twice.
  trigger->Clear();
  trigger->passesTaps = true;
  trigger->down.Add(this, &CameraDrag::OnPointerDown);
  trigger->up.Add(this, &CameraDrag::OnPointerUp);
  trigger->click.Add(this, &CameraDrag::OnPointerClick);
  trigger->beginDrag.Add(this, &CameraDrag::OnBeginDrag);
  trigger->drag.Add(this, &CameraDrag::OnDrag);
  trigger->endDrag.Add(this, &CameraDrag::OnEndDrag);
}

void CameraDrag::OnPointerDown(PointerEvent& event) {
  // A finger put down holds the view.
  if (event.finger == 0) _velocity = {};
  std::vector<engine::PointerHit> hits = engine::Pointer::CastAll(event.position);
  // The first hit is taken to be the surface itself and the second to be what lies behind it; if
  // there is none, the tap gets an empty hit.
  _taps.Press(event, hits.size() > 1 ? hits[1] : engine::PointerHit{});
}

// --- Drags ---

bool CameraDrag::TakesDrag(const PointerEvent& event) const {
  // Asked again for each drag event, so a smooth move that starts in mid-drag takes the camera
  // from the finger.
  return !_moving && _draggableDirection != DragDirection::None && event.finger == 0;
}

void CameraDrag::OnBeginDrag(PointerEvent& event) {
  if (!TakesDrag(event)) return;
  _taps.Drop(event);
  _positionBeforeBeginDrag = Position();
  _dragging = true;
  onDrag.Invoke();
}

bool CameraDrag::Allows(Vec2 fingerMove) const {
  // Directions name the camera's way, which is opposite to the finger's: with Left, a finger move
  // of +5 in x passes and -5 is refused. A refused event is dropped whole, its other axis
  // included.
  switch (_draggableDirection) {
    case DragDirection::Left:
      return fingerMove.x >= 0;
    case DragDirection::Right:
      return fingerMove.x <= 0;
    case DragDirection::Up:
      return fingerMove.y <= 0;
    case DragDirection::Down:
      return fingerMove.y >= 0;
    case DragDirection::All:
    case DragDirection::None:
      break;
  }
  return true;
}

void CameraDrag::OnDrag(PointerEvent& event) {
  if (!TakesDrag(event)) return;
  Vec2 move = event.delta;
  if (_settings.draggableAxis == CameraSettings::DragAxis::Horizontal) move.y = 0;
  if (_settings.draggableAxis == CameraSettings::DragAxis::Vertical) move.x = 0;
  if (!Allows(move)) return;
  // The width seen at the bounds plane, divided by the screen's pixels, so that the scene keeps up
  // with the finger. With aspect 2, half height 5 and 1000 pixels, a pixel is 0.02 units, and 50
  // pixels to the right move the camera 1 unit left.
  float unitsPerPixel = 2 * _camera->Aspect() * _orthographicSize /
                        static_cast<float>(std::max(1, engine::Screen::Width()));
  SetPosition(Position() - Vec3(move * unitsPerPixel));
  onDrag.Invoke();
}

void CameraDrag::OnEndDrag(PointerEvent& event) {
  // Also when a smooth move has taken the camera meanwhile.
  if (event.finger == 0) _dragging = false;
}

void CameraDrag::OnLateFrame() {
  // Unscaled time keeps the glide independent of the game's time scale; a frame without time is
  // skipped, as the speed below divides by it.
  float dt = Time::UnscaledDelta();
  if (_moving || dt <= 0) return;
  if (!_dragging && _velocity != Vec2{}) {
    // A power of the frame time makes the slowing independent of the frame rate. At the default
    // rate 0.0135 of the speed is left after a second, so 20 units a second fall to about 2.3 in
    // half a second.
    float kept = std::pow(decelerationRate / 10, dt);
    for (float* speed : {&_velocity.x, &_velocity.y}) {
      *speed *= kept;
      if (std::fabs(*speed) < kSlowestGlide) *speed = 0;
    }
    if (_velocity != Vec2{}) SetPosition(Position() + Vec3(_velocity * dt));
  }
  if (_dragging && inertia) {
    // Taken from the clamped position, so pushing against the bounds builds up no speed. The blend
    // evens out jerks: in a frame of 0.02 s the new measurement weighs a fifth.
    Vec2 measured = (Position() - _previousPosition).XY() / dt;
    _velocity = Lerp(_velocity, measured, dt * 10);
  }
  _previousPosition = Position();
}

// --- Focus ---

void CameraDrag::SetProcessingFocus(bool processing) {
  if (_processingFocus == processing) return;
  _processingFocus = processing;
  engine::Log::Error("Processing Focus Changed to {}", processing ? "True" : "False");
}

void CameraDrag::BeginFocus(bool modifyProcessing) {
  // Overwrites the place to return to on each focus: after two in a row, a reset leads to where
  // the second one began.
  UpdateStateToCurrentState();
  if (modifyProcessing) SetProcessingFocus(true);
}

CameraDrag::View CameraDrag::ViewOf(const FocusSettings& focus, Vec2 target) const {
  Vec3 position = Position();
  // Axes not named keep the camera's coordinate. From (1, 2), a target of (5, 6) with offset (0,
  // 1) on X alone gives (5, 2).
  position = {
      ValidateTargetPosition(position.XY(), target + focus.positionOffset, focus.positionAxis),
      position.z};
  // Unlike the position, an angle whose axis isn't named becomes 0 instead of staying as it is.
  Vec3 turn;
  if (Has(focus.rotationAxis, FocusAxis::X)) turn.x = focus.rotation.x;
  if (Has(focus.rotationAxis, FocusAxis::Y)) turn.y = focus.rotation.y;
  if (Has(focus.rotationAxis, FocusAxis::Z)) turn.z = focus.rotation.z;
  return {focus.fov, position, Quat::Euler(turn)};
}

void CameraDrag::Focus(const IFocusable& target, bool modifyProcessing) {
  _lastFocused = &target;
  Focus(target.Focus(), target.FocusPosition().XY(), modifyProcessing);
}

void CameraDrag::Focus(const FocusSettings& focus, Vec2 targetPosition, bool modifyProcessing) {
  BeginFocus(modifyProcessing);
  View view = ViewOf(focus, targetPosition);
  Move(view.fov, view.position.XY(), view.rotation);
}

void CameraDrag::Move(float fov, Vec2 position, Quat rotation) {
  // A tween still running would overwrite the values set below on its next update.
  StopMoving();
  if (std::fabs(fov) >= kNoFieldOfView) SetFOV(fov);
  SetPosition({position, Position().z});
  SetRotation(rotation);
}

void CameraDrag::FocusSmoothly(const IFocusable& target, bool modifyProcessing, Callback onFinish) {
  _lastFocused = &target;
  BeginFocus(modifyProcessing);
  const FocusSettings& focus = target.Focus();
  _focusing = true;
  // An empty curve makes MoveSmoothly use the easing function instead.
  MoveSmoothly(ViewOf(focus, target.FocusPosition().XY()), focus.Time(_settings),
               focus.useTimeCurveModifierFromCameraData ? engine::Curve() : focus.timeCurveModifier,
               focus.TimeEaseModifier(_settings), std::move(onFinish));
}

void CameraDrag::FocusSmoothly(Vec2 targetPosition, const FocusSettings& focus,
                               bool modifyProcessing, Callback onFinish) {
  BeginFocus(modifyProcessing);
  View view = ViewOf(focus, targetPosition);
  // Replaces the absolute value from ViewOf: at 60 degrees, a focus value of 15 leads to 45.
  view.fov = FOV() - focus.fov;
  _focusing = true;
  MoveSmoothly(view, focus.Time(_settings),
               focus.useTimeCurveModifierFromCameraData ? engine::Curve() : focus.timeCurveModifier,
               focus.TimeEaseModifier(_settings), std::move(onFinish));
}

FocusAxis CameraDrag::LastResetAxis() const {
  // Filled by the overloads that take an IFocusable; before any such focus, both axes go back.
  return _lastFocused ? _lastFocused->Focus().positionResetAxis : FocusAxis::Everything;
}

CameraDrag::View CameraDrag::ViewBeforeFocus(FocusAxis axis) const {
  Vec3 position = Position();
  Vec2 target = ValidateTargetPosition(position.XY(), _positionBeforeFocus.XY(), axis);
  // Just the position is remembered from before the focus; field of view and rotation come from
  // the scene's settings.
  return {_settings.fov, {target, position.z}, _settings.rotation};
}

void CameraDrag::ResetToStateBeforeFocus() {
  ResetToStateBeforeFocus(LastResetAxis());
}

void CameraDrag::ResetToStateBeforeFocus(FocusAxis positionResetAxis) {
  SetProcessingFocus(false);
  View view = ViewBeforeFocus(positionResetAxis);
  Move(view.fov, view.position.XY(), view.rotation);
}

void CameraDrag::ResetToStateBeforeFocusSmoothly(Callback onFinish) {
  ResetToStateBeforeFocusSmoothly(LastResetAxis(), std::move(onFinish));
}

void CameraDrag::ResetToStateBeforeFocusSmoothly(FocusAxis positionResetAxis, Callback onFinish) {
  _resettingFocus = true;
  // The focus counts as in force until the camera arrives. A move that is cut short doesn't run
  // this callback, so the mark stays set.
  MoveSmoothly(ViewBeforeFocus(positionResetAxis), _settings.focusTime, {},
               _settings.focusTimeEaseModifier, [this, onFinish = std::move(onFinish)] {
                 SetProcessingFocus(false);
                 if (onFinish) onFinish();
               });
}

void CameraDrag::MoveSmoothly(View target, float time, const engine::Curve& curve,
                              EasingCurves::List ease, Callback onFinish) {
  View start{FOV(), Position(), Rotation()};
  if (std::fabs(target.fov) < kNoFieldOfView) target.fov = start.fov;
  target.position.z = start.position.z;
  // Parts that hardly differ are left out of the updates. For the rotation, the limit on the dot
  // product comes to about 0.16 degrees.
  bool zooms = std::fabs(start.fov - target.fov) > kNoFieldOfView;
  bool moves = Distance(start.position, target.position) >= 1e-5f;
  const Quat &a = start.rotation, &b = target.rotation;
  bool turns = a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w <= 0.999999f;

  _moving = true;
  // Captures copies, since the tween outlives this call and the curve may be a caller's temporary.
  auto update = [=, this](Tween& tween) {
    float t = curve.IsEmpty() ? EasingCurves::GetEaseValue(ease, tween.Value())
                              : curve.Evaluate(tween.Value());
    // Unclamped, so a curve may overshoot: from 40 to 50, a t of 1.1 gives 51. Positions still
    // stop at the bounds.
    if (zooms) SetFOV(engine::LerpUnclamped(start.fov, target.fov, t));
    if (moves) SetPosition(LerpUnclamped(start.position, target.position, t));
    if (turns) SetRotation(SlerpUnclamped(start.rotation, target.rotation, t));
  };
  auto finish = [this, onFinish = std::move(onFinish)](Tween&) {
    // Cleared before onFinish, which may start another move; clearing afterwards would wipe that
    // move's flags.
    _moving = _focusing = _resettingFocus = false;
    _velocity = {};
    // OnLateFrame didn't track the position during the move, and a drag would otherwise measure
    // the whole way as one frame's speed.
    _previousPosition = Position();
    if (onFinish) onFinish();
  };
  _smoothMovementTween = TweenManager::Create({Owner(), "MoveSmoothly", 0, 1, time},
                                              Easings::All::Linear, update, finish);
}

void CameraDrag::StopMoving() {
  // Stopping this way skips finish, so the flags are cleared by hand below.
  if (_smoothMovementTween) _smoothMovementTween->Stop(Tween::StopAction::DoNothing);
  _moving = _focusing = _resettingFocus = false;
}

Quat CameraDrag::ComputeLookRotation(Vec3 position, Vec3 offset, FocusAxis lookAxis) const {
  if (!Has(lookAxis, FocusAxis::XY)) return {};
  Vec3 camera = Position();
  // The axes cross over: turning about Y follows the sideways distance, turning about X the
  // height.
  Vec3 way{Has(lookAxis, FocusAxis::Y) ? position.x - camera.x : 0,
           Has(lookAxis, FocusAxis::X) ? position.y - camera.y : 0, position.z - camera.z};
  // This up vector is at right angles to the way and has no sideways part: (0, 3, 4) gives (0, 4,
  // -3). Even a way straight up, (0, 1, 0), gets a usable one, (0, 0, -1).
  Vec3 turn = Quat::Look(way, {0, way.z, -way.y}).EulerAngles();
  return Quat::Euler(turn + offset);
}

ENGINE_ENUM(CameraDrag::DragDirection, Left, Right, Up, Down, All, None);

ENGINE_TYPE(CameraDrag) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(eventsHandlerImage, inertia, decelerationRate);
}

}  // namespace toolkit
