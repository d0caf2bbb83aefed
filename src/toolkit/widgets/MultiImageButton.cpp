/*
 * Gives several graphics one common tint that follows the button's state. The pointer and
 * selection callbacks set their flag before they call ShowState, because TintOf reads the flags to
 * choose the colour. OnStateChanged then fades `_tint` towards it, and Tint writes each step to
 * the graphics.
 */
#include "toolkit/widgets/MultiImageButton.h"

namespace toolkit {

using engine::Color;

void MultiImageButton::OnEnable() {
  // Up only during the base call, so a state change raised there is tinted at once and not faded.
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

void MultiImageButton::OnDisable() {
  // Cleared here so that the highlight doesn't outlast the disabling.
  _isHighlighted = false;
  Button::OnDisable();
}

void MultiImageButton::OnPointerEnter(engine::PointerEvent&) {
  _isHighlighted = true;
  ShowState();
}

void MultiImageButton::OnPointerExit(engine::PointerEvent&) {
  _isHighlighted = false;
  ShowState();
}

void MultiImageButton::OnSelect() {
  _isSelected = true;
  ShowState();
}

void MultiImageButton::OnDeselect() {
  _isSelected = false;
  ShowState();
}

// The order decides: a selected button under the pointer shows the selected tint, and a press
// covers both.
Color MultiImageButton::TintOf(engine::WidgetState state) const {
  if (state == engine::WidgetState::Disabled) return _disabledTint;
  if (state == engine::WidgetState::Pressed) return _pressedTint;
  if (_isSelected) return _selectedTint;
  return _isHighlighted ? _highlightedTint : _normalTint;
}

void MultiImageButton::OnStateChanged(engine::WidgetState state) {
  // Two fades at once would both write `_tint`. The new one starts from the tint now in view, so a
  // change in mid-fade doesn't jump.
  _fade.Kill();
  if (_isInstant) return Tint(TintOf(state));
  Tint(_tint);
  _fade = engine::Tween::Value(this, _tint, TintOf(state), _fadeDuration, [this](Color tint) {
            Tint(tint);
          }).SetUnscaled();
}

void MultiImageButton::Tint(Color tint) {
  _tint = tint;
  // Looked up on first need and kept. Without it the tint is still remembered in `_tint`.
  if (!targetGraphics) targetGraphics = Get<MultiImageTargetGraphics>();
  if (!targetGraphics) return;
  for (engine::Graphic* graphic : targetGraphics->GetTargetGraphics()) {
    if (graphic) graphic->tint = tint;
  }
}

ENGINE_TYPE(MultiImageTargetGraphics) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(targetGraphics);
}

ENGINE_TYPE(MultiImageButton) {
  type.Base<engine::Button>();
  ENGINE_FIELDS(targetGraphics, _normalTint, _highlightedTint, _pressedTint, _selectedTint,
                _disabledTint, _fadeDuration, PointerDown, PointerUp);
}

}  // namespace toolkit
