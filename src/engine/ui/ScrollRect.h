#pragma once

#include "engine/core/BoundEvent.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/RectTransform.h"

namespace engine {

class Scrollbar;

// Lets the player drag `_content` behind the rectangle around it, which usually has a RectMask.
// Drags along an axis that it doesn't scroll go to the next one above it.
class ScrollRect final : public Component,
                         public IPotentialDrag,
                         public IBeginDrag,
                         public IDrag,
                         public IEndDrag,
                         public IScroll {
 public:
  bool horizontal = false, vertical = true;
  bool elastic = true;  // may be pulled beyond the ends
  bool inertia = true;
  float decelerationRate = 0.135f;  // what is left of the speed after a second
  BoundEvent<> onScrolled;

  RectTransform* Content() const { return _content; }
  void SetContent(RectTransform* content) { _content = content; }
  RectTransform* View() const { return _content ? _content->ParentRect() : nullptr; }

  // x: 0 left, 1 right; y: 0 bottom, 1 top. Content that fits entirely is at the left and the top.
  Vec2 NormalizedPosition() const;
  void SetNormalizedPosition(Vec2 position);
  void SetHorizontalPosition(float x) { SetNormalizedPosition({x, NormalizedPosition().y}); }
  void SetVerticalPosition(float y) { SetNormalizedPosition({NormalizedPosition().x, y}); }
  // Moves as little as needed to show a rectangle within the content.
  void Reveal(const RectTransform* item);
  void StopMovement() { _velocity = {}; }
  Vec2 Velocity() const { return _velocity; }
  void SetVelocity(Vec2 velocity) { _velocity = velocity; }

  void OnLateFrame() override;
  void OnDisable() override;
  void OnPotentialDrag(PointerEvent&) override { _velocity = {}; }
  void OnBeginDrag(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;
  void OnEndDrag(PointerEvent&) override { _dragging = false; }
  void OnScroll(PointerEvent& event) override;

 private:
  ENGINE_DESCRIBED(ScrollRect);
  // The content's rectangle in the view's space.
  Rect ContentRect() const;
  // How far the content has to move to lie within its ends.
  Vec2 Excess(Vec2 moved = {}) const;
  void MoveBy(Vec2 way);

  Ref<RectTransform> _content;
  Ref<Scrollbar> _horizontalBar, _verticalBar;
  bool _dragging = false;
  Vec2 _dragStart, _contentStart;
  Vec2 _velocity, _before;
};

}  // namespace engine
