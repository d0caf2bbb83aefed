/*
 * Lays out interface rectangles from anchors, pivot, margins and size, and finds where screen
 * points meet them. Layout is lazy: the first call that needs it goes through Placed to
 * PlaceFirst, which turns the authored fields into a size delta and an anchored position. After
 * that, Update works out place and size against the parent, keeps reference and size in _state,
 * and hands a changed size down through PlaceChildren. The pivot's place is kept only as the
 * object's local position, so an anchored position is that minus the stored reference.
 */
#include "engine/ui/RectTransform.h"

#include "engine/world/Camera.h"

namespace engine {

// An empty name gives the centre. A leading or doubled space makes an empty word, which is refused
// like an unknown one.
std::optional<Anchor> Anchor::Parse(std::string_view name) {
  std::optional<float> x, y;
  bool stretch = false;
  while (!name.empty()) {
    size_t end = name.find(' ');
    std::string_view word = name.substr(0, end);
    name = end == std::string_view::npos ? "" : name.substr(end + 1);
    if (word == "left") {
      x = 0;
    } else if (word == "right") {
      x = 1;
    } else if (word == "bottom") {
      y = 0;
    } else if (word == "top") {
      y = 1;
    } else if (word == "stretch") {
      stretch = true;
    } else if (word != "center") {
      return std::nullopt;
    }
  }
  // Stretching needs a free axis. "top stretch" sets only y, so it gives min {0, 1} and max {1,
  // 1}.
  if (stretch && x && y) return std::nullopt;
  Anchor anchor{{x.value_or(0.5f), y.value_or(0.5f)}, {x.value_or(0.5f), y.value_or(0.5f)}};
  if (stretch && !x) anchor.min.x = 0, anchor.max.x = 1;
  if (stretch && !y) anchor.min.y = 0, anchor.max.y = 1;
  return anchor;
}

ENGINE_TYPE(Anchor) {
  ENGINE_FIELDS(min, max);
  type.FromNumbers();
  type.FromText([](void* record, std::string_view text) {
    auto anchor = Anchor::Parse(text);
    if (anchor) *static_cast<Anchor*>(record) = *anchor;
    return anchor.has_value();
  });
}

ENGINE_TYPE(Margins) {
  ENGINE_FIELDS(left, bottom, right, top);
  type.FromNumbers();
}

ENGINE_TYPE(RectState) {
  ENGINE_FIELDS(placed, sizeDelta, size, reference);
}

ENGINE_TYPE(RectTransform) {
  type.Name("Rect");
  type.Base<Component>();
  ENGINE_FIELDS(_anchor, _pivot, _position, _size, _margins, _state);
}

void RectTransform::OnAttach() {
  Owner()->_rect = this;
}

RectTransform* RectTransform::ParentRect() const {
  return Owner()->Parent() ? Owner()->Parent()->Rect() : nullptr;
}

void RectTransform::PlaceFirst() {
  // Set before anything else: placing the children asks this rectangle for its size, which would
  // start PlaceFirst again without end.
  _state.placed = true;
  Vec2 min = _anchor.min, max = _anchor.max;
  auto middle = [](float low, float high) { return low == high ? low : 0.5f; };
  if (!_pivot) _pivot = Vec2{middle(min.x, max.x), middle(min.y, max.y)};
  _state.sizeDelta = _size;
  Vec2 position = _position;
  if (min.x != max.x) {
    // Margins of 20, 20, 20, 100 with a middle pivot give a size delta of {-40, -120} and move the
    // pivot by {0, -40}. In a parent 600 high, the rectangle then runs from 20 to 500.
    _state.sizeDelta.x = -_margins.left - _margins.right;
    position.x += _margins.left * (1 - _pivot->x) - _margins.right * _pivot->x;
  }
  if (min.y != max.y) {
    _state.sizeDelta.y = -_margins.bottom - _margins.top;
    position.y += _margins.bottom * (1 - _pivot->y) - _margins.top * _pivot->y;
  }
  // Without a rectangle above it, the object's own place counts too.
  if (!ParentRect()) position += Owner()->LocalPosition().XY();
  Update(position);
  // Update skips the children when the size stays at its initial zero, so they are placed here in
  // any case.
  PlaceChildren();
}

Vec2 RectTransform::Reference() const {
  RectTransform* parent = ParentRect();
  if (!parent) return {};
  engine::Rect r = parent->Rect();
  Vec2 at = _anchor.min + (_anchor.max - _anchor.min) * *_pivot;
  return Vec2{r.x, r.y} + r.Size() * at;
}

Vec2 RectTransform::AnchoredSize() const {
  RectTransform* parent = ParentRect();
  return parent ? parent->Size() * (_anchor.max - _anchor.min) : Vec2{};
}

void RectTransform::Update(Vec2 anchoredPosition) {
  // Stored together with the new position, because AnchoredPosition subtracts it later.
  _state.reference = Reference();
  Vec2 at = _state.reference + anchoredPosition;
  Vec3 before = Owner()->LocalPosition();
  if (before.XY() != at) Owner()->SetLocalPosition({at.x, at.y, before.z});
  Vec2 size = AnchoredSize() + _state.sizeDelta;
  // Children hang on the parent's rectangle in its own space, so a mere move doesn't concern them.
  // Listeners are told last, when the children already fit the new size.
  if (size == _state.size) return;
  _state.size = size;
  PlaceChildren();
  for (ISizeListener* listener : Owner()->GetAll<ISizeListener>()) listener->OnSizeChanged();
}

void RectTransform::PlaceChildren() {
  for (SceneObject* child : Owner()->Children()) {
    RectTransform* rect = child->Rect();
    if (!rect) continue;
    if (rect->_state.placed) {
      // The anchored position is still taken from the old reference; Update then applies it to the
      // new one.
      rect->Update(rect->AnchoredPosition());
    } else {
      rect->PlaceFirst();
    }
  }
}

void RectTransform::OnReparent(KeepPlace keep) {
  if (!_state.placed) {
    Placed();
  } else if (keep == KeepPlace::World) {
    // The local position is measured from the new parent's reference, so the object stays put.
    // Below, the old reference is used, so the anchored position is what stays.
    Update(Owner()->LocalPosition().XY() - Reference());
  } else {
    Update(AnchoredPosition());
  }
}

Vec2 RectTransform::AnchoredPosition() const {
  return Placed().Owner()->LocalPosition().XY() - _state.reference;
}

void RectTransform::SetAnchoredPosition(Vec2 position) {
  Placed();
  Vec2 at = _state.reference + position;
  Owner()->SetLocalPosition({at.x, at.y, Owner()->LocalPosition().z});
}

void RectTransform::SetAnchors(Vec2 min, Vec2 max) {
  // Read before the anchors change, since it may trigger the first layout, which must see the
  // authored ones.
  Vec2 position = AnchoredPosition();
  _anchor = {min, max};
  Update(position);
}

void RectTransform::SetPivot(Vec2 pivot) {
  // This also fills in _pivot if none was authored, so it has to come before the comparison.
  Vec2 position = AnchoredPosition();
  if (pivot == *_pivot) return;
  _pivot = pivot;
  Update(position);
  // A new pivot moves the rectangle within its own space even at the same size, where Update
  // leaves the children alone.
  PlaceChildren();
}

void RectTransform::SetSizeDelta(Vec2 delta) {
  Vec2 position = AnchoredPosition();
  if (delta == _state.sizeDelta) return;
  _state.sizeDelta = delta;
  Update(position);
}

void RectTransform::SetOffsets(Vec2 min, Vec2 max) {
  Placed();
  _state.sizeDelta = max - min;
  // Offsets {20, 20} and {-20, -100} with a middle pivot give a size delta of {-40, -120} and a
  // position of {0, -40}.
  Update(min + _state.sizeDelta * *_pivot);
}

void RectTransform::SetSize(Vec2 size) {
  Placed();
  SetSizeDelta(size - AnchoredSize());
}

engine::Rect RectTransform::Rect() const {
  // Size comes first because it makes sure that _pivot has a value.
  Vec2 size = Size();
  return {-size.x * _pivot->x, -size.y * _pivot->y, size.x, size.y};
}

std::array<Vec3, 4> RectTransform::WorldCorners() const {
  engine::Rect r = Rect();
  const Mat4& world = Owner()->WorldMatrix();
  return {world.Point({r.x, r.y}), world.Point({r.x, r.Top()}), world.Point({r.Right(), r.Top()}),
          world.Point({r.Right(), r.y})};
}

std::optional<Vec3> RectTransform::ScreenToWorld(Vec2 screen, const Camera* camera) const {
  constexpr float kInFrontOfAll = -10000;
  Placed();
  // In an overlay canvas, pixels serve as world x and y, so the ray runs straight along z from far
  // in front.
  Ray ray =
      camera ? camera->ScreenRay(screen) : Ray{{screen.x, screen.y, kInFrontOfAll}, {0, 0, 1}};
  const Mat4& world = Owner()->WorldMatrix();
  Vec3 normal = world.Direction({1, 0, 0}).Cross(world.Direction({0, 1, 0})).Normalized();
  return ray.Meet(world.Point({}), normal);
}

std::optional<Vec2> RectTransform::ScreenToLocal(Vec2 screen, const Camera* camera) const {
  std::optional<Vec3> world = ScreenToWorld(screen, camera);
  if (!world) return std::nullopt;
  return Owner()->WorldMatrix().Inverse().Point(*world).XY();
}

bool RectTransform::ContainsScreenPoint(Vec2 screen, const Camera* camera) const {
  std::optional<Vec2> local = ScreenToLocal(screen, camera);
  return local && Rect().Contains(*local);
}

}  // namespace engine
