/*
 * Moves a content rectangle within its parent, the view, by drag, wheel, glide or direct call.
 * Each way ends in MoveBy, and Excess tells how far the content must go back to lie within its
 * ends. A drag fixes its start in OnBeginDrag and OnDrag places the content from there, while
 * OnLateFrame measures the speed that it glides on with after release. OnLateFrame also pulls
 * content back, updates the scrollbars and reports movement, by comparing the position with
 * _before.
 */
#include "engine/ui/ScrollRect.h"

#include <cmath>

#include "engine/core/GameRun.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Scrollbar.h"

namespace engine {

namespace {

constexpr float kReturnRate = 12;  // how fast pulled content comes back, a second
constexpr float kSlowest = 1;      // units a second
constexpr float kWheelStep = 120;  // units
constexpr float kResistance = 0.55f;

// The further it is pulled, the less it follows.
float Pull(float over, float viewSize) {
  // Follows at about 0.55 of the way at first and never gets as far as viewSize, which must be
  // above zero.
  return (1 - 1 / (std::abs(over) * kResistance / viewSize + 1)) * viewSize * (over < 0 ? -1 : 1);
}

}  // namespace

ENGINE_TYPE(ScrollRect) {
  type.Base<Component>();
  ENGINE_FIELDS(horizontal, vertical, elastic, inertia, decelerationRate, onScrolled, _content,
                _horizontalBar, _verticalBar);
}

Rect ScrollRect::ContentRect() const {
  Rect r = _content->Rect();
  Vec3 at = _content->Owner()->LocalPosition(), scale = _content->Owner()->LocalScale();
  return {at.x + r.x * scale.x, at.y + r.y * scale.y, r.width * scale.x, r.height * scale.y};
}

// The result is for the content after a move by `moved`. Content that fits, or has a gap at its
// left or top, is aligned there; only otherwise is a gap at the far end closed.
Vec2 ScrollRect::Excess(Vec2 moved) const {
  Rect c = ContentRect(), v = View()->Rect();
  c.x += moved.x;
  c.y += moved.y;
  Vec2 way;
  if (horizontal) {
    if (c.width <= v.width || c.x > v.x) {
      way.x = v.x - c.x;
    } else if (c.Right() < v.Right()) {
      way.x = v.Right() - c.Right();
    }
  }
  if (vertical) {
    if (c.height <= v.height || c.Top() < v.Top()) {
      way.y = v.Top() - c.Top();
    } else if (c.y > v.y) {
      way.y = v.y - c.y;
    }
  }
  return way;
}

void ScrollRect::MoveBy(Vec2 way) {
  if (way == Vec2{}) return;
  _content->SetAnchoredPosition(_content->AnchoredPosition() + way);
}

Vec2 ScrollRect::NormalizedPosition() const {
  if (!View()) return {0, 1};
  Rect c = ContentRect(), v = View()->Rect();
  // With a view 300 wide and content 900 wide that starts 150 left of it, x is 150 / 600 = 0.25.
  // Content pulled beyond its ends gives values outside 0 to 1.
  return {c.width > v.width ? (v.x - c.x) / (c.width - v.width) : 0,
          c.height > v.height ? (v.y - c.y) / (c.height - v.height) : 1};
}

void ScrollRect::SetNormalizedPosition(Vec2 position) {
  if (!View()) return;
  // The content may have been filled in this very frame.
  RebuildLayout(_content->Owner());
  Rect c = ContentRect(), v = View()->Rect();
  Vec2 way;
  if (horizontal && c.width > v.width) way.x = v.x - position.x * (c.width - v.width) - c.x;
  if (vertical && c.height > v.height) way.y = v.y - position.y * (c.height - v.height) - c.y;
  _velocity = {};
  MoveBy(way);
  MoveBy(Excess());
  // Keeps OnLateFrame from taking this jump for drag speed or for movement to report.
  _before = _content->AnchoredPosition();
}

void ScrollRect::Reveal(const RectTransform* item) {
  if (!View() || !item) return;
  RebuildLayout(_content->Owner());
  Mat4 toView = View()->Owner()->WorldMatrix().Inverse();
  auto corners = item->WorldCorners();
  Vec3 low = toView.Point(corners[0]), high = toView.Point(corners[2]);
  Rect v = View()->Rect();
  // In a view from 0 to 300, an item from 280 to 340 needs -40. The low side is tested first, so
  // an item that sticks out on both sides shows its left or lower edge.
  auto need = [](float low, float high, float from, float to) {
    if (low < from) return from - low;
    return high > to ? to - high : 0.0f;
  };
  _velocity = {};
  MoveBy({horizontal ? need(low.x, high.x, v.x, v.Right()) : 0,
          vertical ? need(low.y, high.y, v.y, v.Top()) : 0});
  MoveBy(Excess());
}

void ScrollRect::OnDisable() {
  _dragging = false;
  _velocity = {};
}

void ScrollRect::OnBeginDrag(PointerEvent& event) {
  Vec2 way = event.position - event.pressPosition;
  bool sideways = std::abs(way.x) > std::abs(way.y);
  if (!(sideways ? horizontal : vertical)) {
    if (SceneObject* other = Pointer::FindHandler<IDrag>(Owner()->Parent())) {
      // Later drag events go to the other object. It missed the start of this drag, so it is sent
      // both opening events here. If there is none, this one takes the drag itself.
      event.dragged = other;
      Pointer::Send<IPotentialDrag>(other, event);
      Pointer::Send<IBeginDrag>(other, event);
      return;
    }
  }
  if (!View()) return;
  auto start = View()->ScreenToLocal(event.position, event.PressCamera());
  if (!start) return;
  _dragging = true;
  // Taken from the present position, not from the press, so the content doesn't jump by the way
  // already gone. The view's space is used because the content's own moves along.
  _dragStart = *start;
  _contentStart = _content->AnchoredPosition();
}

void ScrollRect::OnDrag(PointerEvent& event) {
  if (!_dragging || !View()) return;
  auto now = View()->ScreenToLocal(event.position, event.PressCamera());
  if (!now) return;
  Vec2 way = *now - _dragStart;
  if (!horizontal) way.x = 0;
  if (!vertical) way.y = 0;
  // Worked out from the start of the drag rather than from the last step, so content pulled too
  // far comes back in step with the finger.
  Vec2 moved = _contentStart + way - _content->AnchoredPosition();
  Vec2 excess = Excess(moved);
  moved += excess;
  // At the left end, pulling 100 to the right in a view 400 wide gives an excess of -100. The move
  // is first cut to 0, then Pull lets about 48 through.
  if (elastic) {
    Vec2 view = View()->Size();
    if (excess.x != 0) moved.x -= Pull(excess.x, std::max(1.0f, view.x));
    if (excess.y != 0) moved.y -= Pull(excess.y, std::max(1.0f, view.y));
  }
  MoveBy(moved);
}

void ScrollRect::OnScroll(PointerEvent& event) {
  if (!View()) return;
  Vec2 way{horizontal ? (vertical ? event.scroll.x : event.scroll.x - event.scroll.y) : 0,
           vertical ? -event.scroll.y : 0};
  way = way * kWheelStep;
  // The wheel stops at the ends, even when elastic.
  MoveBy(way + Excess(way));
}

void ScrollRect::OnLateFrame() {
  if (!View()) return;
  float dt = Time::UnscaledDelta();
  if (dt > 0 && _dragging) {
    Vec2 speed = (_content->AnchoredPosition() - _before) / dt;
    // Blended over several frames, so one uneven frame doesn't decide the glide, and a finger that
    // rests before release lets the speed fade.
    _velocity = inertia ? Lerp(_velocity, speed, dt * 10) : Vec2{};
  } else if (dt > 0) {
    Vec2 excess = Excess(), way;
    auto glide = [&](float over, float& speed) {
      if (over != 0) {
        speed = 0;
        if (!elastic || std::abs(over) < 0.5f) return over;
        // The exponential keeps the return alike at any frame rate: at 60 frames a second, about
        // 18% of the rest is covered in each.
        return over * (1 - std::exp(-kReturnRate * dt));
      }
      speed *= std::pow(decelerationRate, dt);
      if (std::abs(speed) < kSlowest) speed = 0;
      return speed * dt;
    };
    way = {glide(excess.x, _velocity.x), glide(excess.y, _velocity.y)};
    // An elastic glide may run past the end and is pulled back from the next frame on; otherwise
    // it is cut off at once.
    if (!elastic) way += Excess(way);
    MoveBy(way);
  }
  Vec2 now = _content->AnchoredPosition();
  bool moved = now != _before;
  _before = now;

  Vec2 position = NormalizedPosition(), view = View()->Size(), size = ContentRect().Size();
  // Done even without movement, since the sizes of view and content may have changed.
  if (_horizontalBar) _horizontalBar->Follow(position.x, view.x / std::max(1.0f, size.x));
  if (_verticalBar) _verticalBar->Follow(position.y, view.y / std::max(1.0f, size.y));
  if (moved) onScrolled.Invoke();
}

}  // namespace engine
