/*
 * Shows a scroll view's position as a knob and lets the finger set it. The view calls Follow,
 * which places the knob by its anchors. A press or drag goes through MoveTo to the view and leaves
 * the knob alone; it moves with the next Follow.
 */
#include "engine/ui/Scrollbar.h"

#include "engine/ui/ScrollRect.h"

namespace engine {

namespace {
constexpr float kSmallestKnob = 0.08f;  // of the bar
}

ENGINE_TYPE(Scrollbar) {
  type.Base<Selectable>();
  ENGINE_FIELDS(_vertical, _knob, _view);
}

void Scrollbar::Follow(float position, float visiblePart) {
  position = Clamp01(position);
  float part = std::clamp(visiblePart, kSmallestKnob, 1.0f);
  if (position == _position && part == _part) return;
  _position = position;
  _part = part;
  if (!_knob) return;
  // Nothing to scroll, nothing to hold.
  _knob->Owner()->SetActive(visiblePart < 1);
  // Position 0.5 with part 0.25 puts the knob from 0.375 to 0.625 of the bar.
  float low = position * (1 - part), high = low + part;
  _knob->SetAnchors(_vertical ? Vec2{0, low} : Vec2{low, 0},
                    _vertical ? Vec2{1, high} : Vec2{high, 1});
}

void Scrollbar::OnPointerDown(PointerEvent& event) {
  Selectable::OnPointerDown(event);
  if (!_knob || !Owner()->Rect()) return;
  // A press beside the knob brings its middle under the finger. A press on it keeps the spot that
  // was touched, so the knob doesn't jump.
  _grip = _part / 2;
  if (_knob->ContainsScreenPoint(event.position, event.PressCamera())) {
    auto local = Owner()->Rect()->ScreenToLocal(event.position, event.PressCamera());
    Rect r = Owner()->Rect()->Rect();
    float at = _vertical ? (local->y - r.y) / r.height : (local->x - r.x) / r.width;
    _grip = at - _position * (1 - _part);
  }
  MoveTo(event);
}

void Scrollbar::OnDrag(PointerEvent& event) {
  MoveTo(event);
}

void Scrollbar::MoveTo(const PointerEvent& event) {
  if (!IsInteractable() || !_view || !Owner()->Rect() || _part >= 1) return;
  auto local = Owner()->Rect()->ScreenToLocal(event.position, event.PressCamera());
  Rect r = Owner()->Rect()->Rect();
  if (!local || r.width <= 0 || r.height <= 0) return;
  float at = _vertical ? (local->y - r.y) / r.height : (local->x - r.x) / r.width;
  // Reverses the sum in Follow: at 0.5 with grip 0.125 and part 0.25, the position is 0.375 / 0.75
  // = 0.5. A part of 1 would divide by zero and has returned above.
  float position = Clamp01((at - _grip) / (1 - _part));
  if (_vertical) {
    _view->SetVerticalPosition(position);
  } else {
    _view->SetHorizontalPosition(position);
  }
}

}  // namespace engine
