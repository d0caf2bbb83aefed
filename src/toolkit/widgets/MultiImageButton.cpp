#include "toolkit/widgets/MultiImageButton.h"

namespace toolkit {

using engine::Color;

void MultiImageButton::OnEnable() {
  _isInstant = true;
  Button::OnEnable();
  _isInstant = false;
}

void MultiImageButton::OnPointerDown(engine::PointerEvent& event) {
  Button::OnPointerDown(event);
  PointerDown.Invoke();
}

void MultiImageButton::OnPointerUp(engine::PointerEvent& event) {
  Button::OnPointerUp(event);
  PointerUp.Invoke();
}

void MultiImageButton::OnStateChanged(engine::WidgetState state) {
  if (!targetGraphics) targetGraphics = Get<MultiImageTargetGraphics>();
  if (!targetGraphics) return;
  Color to = state == engine::WidgetState::Pressed    ? _pressedTint
             : state == engine::WidgetState::Disabled ? _disabledTint
                                                      : _normalTint;
  _fade.Kill();
  for (engine::Graphic* graphic : targetGraphics->GetTargetGraphics()) {
    if (!graphic) continue;
    if (_isInstant) {
      graphic->tint = to;
      continue;
    }
    // All of them show the same state, so the first one's colour stands for the others'.
    _fade = engine::Tween::Value(this, graphic->tint, to, _fadeDuration, [this](Color tint) {
              if (!targetGraphics) return;
              for (engine::Graphic* each : targetGraphics->GetTargetGraphics()) {
                if (each) each->tint = tint;
              }
            }).SetUnscaled();
    return;
  }
}

ENGINE_TYPE(MultiImageTargetGraphics) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(targetGraphics);
}

ENGINE_TYPE(MultiImageButton) {
  type.Base<engine::Button>();
  ENGINE_FIELDS(targetGraphics, _normalTint, _pressedTint, _disabledTint, _fadeDuration,
                PointerDown, PointerUp);
}

}  // namespace toolkit
