/*
 * Turns a value within a range into anchors for the fill and the knob, and pointer positions back
 * into a value. Press and drag both go through Follow, which works out a share of the surrounding
 * rectangle and passes the value to SetValue. Set then rounds, clamps and stores it, and Show
 * moves the anchors. An unchanged value stops in Set, so OnEnable calls Show itself.
 */
#include "engine/ui/Slider.h"

#include <cmath>

namespace engine {

ENGINE_ENUM(SliderDirection, LeftToRight, RightToLeft, BottomToTop, TopToBottom);

ENGINE_TYPE(Slider) {
  type.Base<Selectable>();
  ENGINE_FIELDS(onChanged, _min, _max, _value, _whole, _direction, _fill, _knob);
  ENGINE_METHODS(SetValue);
}

void Slider::OnEnable() {
  Selectable::OnEnable();
  Set(_value, false);
  Show();
}

void Slider::Set(float value, bool notice) {
  if (_whole) value = std::round(value);
  // NaN fails the comparison and becomes _min, and so does everything when _max lies below _min.
  // Rounding came before, so with limits 0 and 2.5 a whole slider turns 2.6 into 3 and then 2.5.
  value = value > _min ? std::min(value, std::max(_min, _max)) : _min;
  if (value == _value) return;
  _value = value;
  Show();
  if (notice) onChanged.Invoke(value);
}

void Slider::Show() {
  bool vertical = _direction >= SliderDirection::BottomToTop;
  bool reversed =
      _direction == SliderDirection::RightToLeft || _direction == SliderDirection::TopToBottom;
  float part = Normalized(), at = reversed ? 1 - part : part;
  if (_fill) {
    // From right to left at a share of 0.25, `at` is 0.75 and the fill spans 0.75 to 1.
    float low = reversed ? at : 0, high = reversed ? 1 : at;
    _fill->SetAnchors(vertical ? Vec2{0, low} : Vec2{low, 0},
                      vertical ? Vec2{1, high} : Vec2{high, 1});
  }
  if (_knob) {
    Vec2 min = _knob->AnchorMin(), max = _knob->AnchorMax();
    (vertical ? min.y : min.x) = at;
    (vertical ? max.y : max.x) = at;
    _knob->SetAnchors(min, max);
  }
}

void Slider::OnPointerDown(PointerEvent& event) {
  Selectable::OnPointerDown(event);
  // Decided once per press: a drag that began while not interactable stays ignored.
  _follows = IsInteractable();
  Follow(event);
}

void Slider::OnDrag(PointerEvent& event) {
  Follow(event);
}

void Slider::Follow(const PointerEvent& event) {
  if (!_follows || !IsInteractable()) return;
  RectTransform* moving = _knob ? _knob.Get() : _fill.Get();
  RectTransform* room = moving ? moving->ParentRect() : Owner()->Rect();
  if (!room) return;
  std::optional<Vec2> local = room->ScreenToLocal(event.position, event.PressCamera());
  Rect r = room->Rect();
  if (!local || r.width <= 0 || r.height <= 0) return;
  bool vertical = _direction >= SliderDirection::BottomToTop;
  float part = Clamp01(vertical ? (local->y - r.y) / r.height : (local->x - r.x) / r.width);
  if (_direction == SliderDirection::RightToLeft || _direction == SliderDirection::TopToBottom) {
    part = 1 - part;
  }
  SetValue(_min + part * (_max - _min));
}

}  // namespace engine
