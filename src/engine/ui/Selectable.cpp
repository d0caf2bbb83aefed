/*
 * Keeps the pressed and disabled state of a widget and shows it in colour, sprite, scale and
 * shift. Pointer events and SetInteractable change the state, then call ShowState, which sets up
 * the target graphic and tells the subclass. The scale is eased while drawing, from _isDown and
 * the time of the last change, so no work per frame is needed outside drawing.
 */
#include "engine/ui/Selectable.h"

#include "engine/core/GameRun.h"
#include "engine/ui/Pointer.h"

namespace engine {

namespace {
constexpr double kPressSeconds = 0.07;
}

ENGINE_TYPE(Selectable) {
  type.Base<Component>();
  ENGINE_FIELDS(_interactable, _targetGraphic, _pressedColor, _disabledColor, _pressedSprite,
                _disabledSprite, _pressedScale, _pressedShift);
  ENGINE_METHODS(SetInteractable);
}

Graphic* Selectable::TargetGraphic() const {
  return _targetGraphic ? _targetGraphic.Get() : Get<Graphic>();
}

void Selectable::SetInteractable(bool interactable) {
  if (interactable == _interactable) return;
  _interactable = interactable;
  // Drops a press under way, so the release that follows does nothing.
  if (!interactable) _isDown = false;
  ShowState();
}

WidgetState Selectable::CurrentState() const {
  // Looks at the own switch only. A canvas group above can refuse presses, but doesn't bring up
  // the disabled look here.
  if (!_interactable) return WidgetState::Disabled;
  return _isDown ? WidgetState::Pressed : WidgetState::Normal;
}

void Selectable::ShowState() {
  WidgetState state = CurrentState();
  if (Graphic* graphic = TargetGraphic()) {
    graphic->tint = state == WidgetState::Pressed    ? _pressedColor
                    : state == WidgetState::Disabled ? _disabledColor
                                                     : Color{};
    // The sprite is only for a Picture; other graphics get just the tint.
    if (auto* picture = dynamic_cast<Picture*>(graphic)) {
      picture->stateSprite = state == WidgetState::Pressed    ? _pressedSprite
                             : state == WidgetState::Disabled ? _disabledSprite
                                                              : Ref<Sprite>();
    }
  }
  OnStateChanged(state);
}

void Selectable::OnDisable() {
  _isDown = false;
  // Below zero means no change to ease from, so Pressed gives 0 after enabling again.
  _changedAt = -1;
  if (Pointer::Selected() == Owner()) Pointer::Select(nullptr);
}

void Selectable::OnPointerDown(PointerEvent&) {
  if (!IsInteractable()) return;
  Pointer::Select(Owner());
  _isDown = true;
  _changedAt = Time::UnscaledNow();
  ShowState();
}

void Selectable::OnPointerUp(PointerEvent&) {
  // Also skips the release of a press that was refused.
  if (!_isDown) return;
  _isDown = false;
  _changedAt = Time::UnscaledNow();
  ShowState();
}

float Selectable::Pressed() const {
  if (_changedAt < 0) return 0;
  float progress = Clamp01(static_cast<float>((Time::UnscaledNow() - _changedAt) / kPressSeconds));
  // 0.035 seconds after a change it is halfway, 0.5 in either direction.
  return _isDown ? progress : 1 - progress;
}

void Selectable::BeginDraw(CanvasPainter& painter) {
  float pressed = Pressed();
  RectTransform* rect = Owner()->Rect();
  if (pressed <= 0 || _pressedScale == 1 || !rect) return;
  // Around the middle in world space.
  float scale = LerpUnclamped(1, _pressedScale, pressed);
  Vec3 middle = Owner()->WorldMatrix().Point(rect->Rect().Center());
  // Scaling alone would pull towards the world's origin; the offset holds the middle still. With
  // the middle at 200 and scale 0.95, 200 * 0.95 + 10 is 200 again.
  painter.Shift(Mat4::TRS(middle * (1 - scale), {}, {scale, scale, scale}));
}

void Selectable::BeginChildren(CanvasPainter& painter) {
  // Unlike the scale, the shift comes and goes at once with _isDown.
  if (_pressedShift == Vec2{} || !_isDown) return;
  Vec3 way = Owner()->WorldMatrix().Direction(_pressedShift);
  painter.Shift(Mat4::TRS(way, {}, {1, 1, 1}));
}

}  // namespace engine
