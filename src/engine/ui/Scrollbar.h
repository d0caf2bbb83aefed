#pragma once

#include "engine/ui/Selectable.h"

namespace engine {

class ScrollRect;

// Shows how much of a scroll view's content is seen, and where; its knob can be dragged.
class Scrollbar final : public Selectable, public IDrag {
 public:
  // Called by the scroll view.
  void Follow(float position, float visiblePart);

  void OnPointerDown(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;

 private:
  ENGINE_DESCRIBED(Scrollbar);
  void MoveTo(const PointerEvent& event);

  bool _vertical = true;
  Ref<RectTransform> _knob;
  Ref<ScrollRect> _view;
  float _position = 0, _part = 1;
  float _grip = 0;  // where the finger holds the knob
};

}  // namespace engine
