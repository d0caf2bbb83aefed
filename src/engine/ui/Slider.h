#pragma once

#include "engine/ui/Selectable.h"

namespace engine {

enum class SliderDirection { LeftToRight, RightToLeft, BottomToTop, TopToBottom };

// A value that the player drags, or a progress bar when it isn't interactable. It moves the anchors
// of the fill and the knob within the rectangles around them.
class Slider : public Selectable, public IDrag {
 public:
  // Only for another value.
  BoundEvent<float> onChanged;

  float Value() const { return _value; }
  // Clamped; what is no number counts as the least.
  void SetValue(float value) { Set(value, true); }
  void SetValueWithoutNotice(float value) { Set(value, false); }
  float Min() const { return _min; }
  float Max() const { return _max; }
  float Normalized() const { return _max > _min ? (_value - _min) / (_max - _min) : 0; }

  void OnEnable() override;
  void OnPointerDown(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;

 private:
  ENGINE_DESCRIBED(Slider);
  void Set(float value, bool notice);
  void Follow(const PointerEvent& event);
  void Show();

  float _min = 0, _max = 1, _value = 0;
  bool _whole = false;
  SliderDirection _direction = SliderDirection::LeftToRight;
  Ref<RectTransform> _fill, _knob;
  bool _follows = false;
};

}  // namespace engine
