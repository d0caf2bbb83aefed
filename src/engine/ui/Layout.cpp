/*
 * Turns what objects ask for into sizes and positions. WishOf merges the wishes of an object's
 * components, ContentSizeFitter gives its own rectangle the merged size, and the groups divide
 * their rectangle among the children that Items returns. Since groups answer Wish too, a question
 * to an outer group can travel down through nested ones. Width is settled before height
 * throughout, because a height wish may depend on the width already set. StartOf and Place keep
 * padding, alignment, anchors and pivots out of the line and grid arithmetic.
 */
#include "engine/ui/Layout.h"

#include <algorithm>

namespace engine {

ENGINE_ENUM(FitMode, None, Min, Preferred);

ENGINE_TYPE(LayoutElement) {
  type.Base<Component>();
  ENGINE_FIELDS(ignoreLayout, min, preferred, flexible);
}
ENGINE_TYPE(ContentSizeFitter) {
  type.Base<Component>();
  ENGINE_FIELDS(horizontal, vertical);
}
ENGINE_TYPE(LayoutGroup) {
  type.Base<Component>();
  ENGINE_FIELDS(padding, align);
}
ENGINE_TYPE(LineLayoutGroup) {
  type.Base<LayoutGroup>();
  ENGINE_FIELDS(spacing, reversed, controlWidth, controlHeight, expandWidth, expandHeight);
}
ENGINE_TYPE(HorizontalLayoutGroup) {
  type.Base<LineLayoutGroup>();
}
ENGINE_TYPE(VerticalLayoutGroup) {
  type.Base<LineLayoutGroup>();
}
ENGINE_TYPE(GridLayoutGroup) {
  type.Base<LayoutGroup>();
  ENGINE_FIELDS(cellSize, spacing, columns);
}

namespace {

float& Along(Vec2& v, int axis) {
  return axis == 0 ? v.x : v.y;
}
float Along(const Vec2& v, int axis) {
  return axis == 0 ? v.x : v.y;
}

}  // namespace

// Each value is the maximum over the enabled components, so the result may mix the min of one with
// the preferred of another. The LayoutElement is held back until after the loop, which makes its
// place among the components irrelevant; of several, the last enabled one counts.
LayoutWish WishOf(const SceneObject* object, int axis) {
  LayoutWish wish;
  const LayoutElement* element = nullptr;
  for (Component* c : object->Components()) {
    if (!c->IsEnabled()) continue;
    if (auto* item = detail::CastComponent<ILayoutItem>(c)) {
      LayoutWish own = item->Wish(axis);
      wish.min = std::max(wish.min, own.min);
      wish.preferred = std::max(wish.preferred, own.preferred);
      wish.flexible = std::max(wish.flexible, own.flexible);
    } else if (auto* e = detail::CastComponent<LayoutElement>(c)) {
      element = e;
    }
  }
  if (element) {
    auto overrule = [axis](Vec2 by, float& value) {
      // Zero is a real answer here and can shrink a wish to nothing; only negative values leave it
      // alone.
      if (Along(by, axis) >= 0) value = Along(by, axis);
    };
    overrule(element->min, wish.min);
    overrule(element->preferred, wish.preferred);
    overrule(element->flexible, wish.flexible);
  }
  // An overruled min may exceed preferred: min 80 with preferred 50 becomes 80 and 80.
  // LineLayoutGroup::Arrange passes both to std::clamp, which requires them in this order.
  wish.preferred = std::max(wish.preferred, wish.min);
  return wish;
}

void RebuildLayout(SceneObject* object) {
  SceneObject* top = object;
  for (SceneObject* o = object; o; o = o->Parent()) {
    // The climb doesn't stop at the first match or at a plain parent between two layouts, so the
    // outermost layout becomes the top.
    if (o->Get<LayoutGroup>() || o->Get<ContentSizeFitter>()) top = o;
  }
  // Fitters need their children's groups and the other way round: sizes settle in two rounds.
  for (int round = 0; round < 2; ++round) {
    for (ContentSizeFitter* fitter : top->GetAllInChildren<ContentSizeFitter>()) {
      if (fitter->IsActiveAndEnabled()) fitter->Fit();
    }
    for (LayoutGroup* group : top->GetAllInChildren<LayoutGroup>()) {
      if (group->IsActiveAndEnabled()) group->Arrange();
    }
  }
}

void ContentSizeFitter::Fit() {
  RectTransform* rect = Owner()->Rect();
  if (!rect) return;
  // Width first: the wish for the height is then asked of a rectangle that has its new width.
  for (int axis : {0, 1}) {
    FitMode mode = axis == 0 ? horizontal : vertical;
    if (mode == FitMode::None) continue;
    LayoutWish wish = WishOf(Owner(), axis);
    Vec2 size = rect->Size();
    Along(size, axis) = mode == FitMode::Min ? wish.min : wish.preferred;
    rect->SetSize(size);
  }
}

void LayoutGroup::OnSizeChanged() {
  // Arrange checks only for a rectangle, so a disabled group has to be stopped here.
  if (IsActiveAndEnabled()) Arrange();
}

std::vector<RectTransform*> LayoutGroup::Items() const {
  std::vector<RectTransform*> items;
  for (SceneObject* child : Owner()->Children()) {
    if (!child->IsActiveSelf() || !child->Rect()) continue;
    auto* element = child->Get<LayoutElement>();
    if (!element || !element->ignoreLayout) items.push_back(child->Rect());
  }
  return items;
}

void LayoutGroup::Place(RectTransform* item, int axis, float start, float size) const {
  // Items hold on to the upper left corner.
  constexpr Vec2 kCorner{0, 1};
  if (item->AnchorMin() != kCorner || item->AnchorMax() != kCorner) {
    item->SetAnchors(kCorner, kCorner);
  }
  // Read after the anchors are set, so that the axis not being placed is written back with values
  // that belong to these anchors.
  Vec2 sizes = item->SizeDelta(), position = item->AnchoredPosition();
  Along(sizes, axis) = size;
  if (axis == 0) {
    // The position is that of the pivot: start 10, size 100 and pivot 0.5 give 60.
    position.x = start + size * item->Pivot().x;
  } else {
    // Upwards is positive while start counts down from the top: start 10, size 40 and a pivot at
    // 0.5 give -30.
    position.y = -start - size * (1 - item->Pivot().y);
  }
  item->SetSizeDelta(sizes);
  if (position != item->AnchoredPosition()) item->SetAnchoredPosition(position);
}

// With height 200, padding 10 and 10 and 100 used, 80 are left: a top alignment (1) starts at 10,
// the middle (0.5) at 50, the bottom (0) at 90. Content that is too large makes the room negative,
// and centred content then sticks out on both sides. The owner must have a rectangle.
float LayoutGroup::StartOf(int axis, float used) const {
  float room = Along(Owner()->Rect()->Size(), axis) - PaddingOf(axis) - used;
  return axis == 0 ? padding.left + room * align.min.x : padding.top + room * (1 - align.min.y);
}

LayoutWish LineLayoutGroup::ItemWish(RectTransform* item, int axis) const {
  bool controls = axis == 0 ? controlWidth : controlHeight;
  LayoutWish wish;
  if (controls) {
    wish = WishOf(item->Owner(), axis);
  } else {
    // An item that keeps its size has equal min and preferred, so Arrange can neither squeeze nor
    // stretch its slot towards preferred.
    wish.min = wish.preferred = Along(item->Size(), axis);
  }
  if (axis == 0 ? expandWidth : expandHeight) wish.flexible = std::max(wish.flexible, 1.0f);
  return wish;
}

LayoutWish LineLayoutGroup::Wish(int axis) {
  LayoutWish all;
  int count = 0;
  for (RectTransform* item : Items()) {
    LayoutWish wish = ItemWish(item, axis);
    // Along the group's own axis the wishes add up; across it the largest child decides. Count
    // stays 0 across, so no spacing is added there.
    if (axis == _axis) {
      all.min += wish.min;
      all.preferred += wish.preferred;
      all.flexible += wish.flexible;
      ++count;
    } else {
      all.min = std::max(all.min, wish.min);
      all.preferred = std::max(all.preferred, wish.preferred);
      all.flexible = std::max(all.flexible, wish.flexible);
    }
  }
  // Three children with spacing 10 and padding 5 on both sides add 30. An empty group asks for its
  // padding alone.
  float rest = PaddingOf(axis) + spacing * static_cast<float>(std::max(0, count - 1));
  all.min += rest;
  all.preferred += rest;
  return all;
}

void LineLayoutGroup::Arrange() {
  if (!Owner()->Rect()) return;
  std::vector<RectTransform*> items = Items();
  if (reversed) std::reverse(items.begin(), items.end());
  for (int axis : {0, 1}) {
    bool controls = axis == 0 ? controlWidth : controlHeight;
    float room = Along(Owner()->Rect()->Size(), axis) - PaddingOf(axis);
    if (axis != _axis) {
      for (RectTransform* item : items) {
        LayoutWish wish = ItemWish(item, axis);
        float size = wish.preferred;
        // Across the line a flexible item fills the room; another stays between min and preferred.
        // With min 80 and preferred 120, room 100 gives 100, and room 50 gives 80, which
        // overflows.
        if (controls) size = wish.flexible > 0 ? room : std::clamp(room, wish.min, size);
        Place(item, axis, StartOf(axis, size), size);
      }
      continue;
    }
    // The maximum comes before the subtraction because size_t would wrap around for an empty
    // group.
    room -= spacing * static_cast<float>(std::max<size_t>(items.size(), 1) - 1);
    LayoutWish all;
    std::vector<LayoutWish> wishes;
    for (RectTransform* item : items) {
      wishes.push_back(ItemWish(item, axis));
      all.min += wishes.back().min;
      all.preferred += wishes.back().preferred;
      all.flexible += wishes.back().flexible;
    }
    // Between min and preferred all grow alike; beyond that by their flexible shares.
    float grown =
        all.preferred > all.min ? Clamp01((room - all.min) / (all.preferred - all.min)) : 1;
    // Without flexible items the surplus stays undivided, and StartOf turns it into alignment.
    float share = all.flexible > 0 ? std::max(0.0f, room - all.preferred) / all.flexible : 0;
    float used = std::max(0.0f, static_cast<float>(items.size()) - 1) * spacing;
    for (LayoutWish& wish : wishes) {
      // From here on preferred holds the final slot. Items of min 50 and 100, preferred 100 and
      // 200: room 225 gives grown 0.5 and slots 75 and 150. With flexible 1 and 2, room 360 gives
      // share 20 and slots 120 and 240.
      wish.preferred = wish.min + (wish.preferred - wish.min) * grown + wish.flexible * share;
      used += wish.preferred;
    }
    float at = StartOf(axis, used);
    for (size_t i = 0; i < items.size(); ++i) {
      float size = controls ? wishes[i].preferred : Along(items[i]->Size(), axis);
      // An item that keeps its size is centred in its slot: size 100 in a slot of 140 moves by 20.
      // The next start follows from the slot, not from the item.
      Place(items[i], axis, at + (wishes[i].preferred - size) / 2, size);
      at += wishes[i].preferred + spacing;
    }
  }
}

// The result is at least 1, which the row calculations rely on when they divide by it.
int GridLayoutGroup::Columns(float width, int items) const {
  if (columns > 0) return columns;
  // The last column needs no gap after it, so one spacing is added: width 320 with cells of 100
  // and spacing 10 gives 330 / 110 = 3 columns. The 0.01 below absorbs rounding just under a whole
  // number.
  float room = width - PaddingOf(0) + spacing.x;
  int fitting = static_cast<int>((room + 0.01f) / std::max(1.0f, cellSize.x + spacing.x));
  return std::clamp(fitting, 1, std::max(1, items));
}

LayoutWish GridLayoutGroup::Wish(int axis) {
  int items = static_cast<int>(Items().size());
  int count = Columns(Owner()->Rect()->Width(), items);
  // Rounds up to whole rows: 7 items in 3 columns need 3.
  if (axis == 1) count = (items + count - 1) / count;
  float cells = static_cast<float>(count);
  float size = PaddingOf(axis) + cells * Along(cellSize, axis) +
               std::max(0.0f, cells - 1) * Along(spacing, axis);
  // Min equals preferred and nothing is flexible, since cells have a fixed size.
  return {size, size, 0};
}

void GridLayoutGroup::Arrange() {
  if (!Owner()->Rect()) return;
  std::vector<RectTransform*> items = Items();
  int count = static_cast<int>(items.size());
  int perRow = Columns(Owner()->Rect()->Width(), count);
  int rows = (count + perRow - 1) / perRow;
  Vec2 step = cellSize + spacing;
  // Aligns the columns really in use: 3 items with 5 columns count as 3 wide. Taking off one
  // spacing leaves gaps only between cells.
  Vec2 start{StartOf(0, step.x * static_cast<float>(std::min(perRow, count)) - spacing.x),
             StartOf(1, step.y * static_cast<float>(rows) - spacing.y)};
  for (int i = 0; i < count; ++i) {
    Place(items[static_cast<size_t>(i)], 0, start.x + step.x * static_cast<float>(i % perRow),
          cellSize.x);
    Place(items[static_cast<size_t>(i)], 1, start.y + step.y * static_cast<float>(i / perRow),
          cellSize.y);
  }
}

}  // namespace engine
