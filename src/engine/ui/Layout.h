#pragma once

#include "engine/ui/RectTransform.h"

namespace engine {

// How much room something asks for along one axis (0 the width, 1 the height).
struct LayoutWish {
  float min = 0, preferred = 0;
  float flexible = 0;  // its share of what is left over
};

// Implemented by what fills a rectangle: labels, pictures, layout groups. The height is asked for
// when the width already stands.
class ILayoutItem {
 public:
  virtual ~ILayoutItem() = default;
  virtual LayoutWish Wish(int axis) = 0;
};

// What the object asks for: the largest wish of its components, overruled by its LayoutElement.
LayoutWish WishOf(const SceneObject* object, int axis);
// The nearest layouts around the object, and those within it, arrange themselves now rather than at
// the end of the frame.
void RebuildLayout(SceneObject* object);

// Overrules what the object's other components ask for. Below 0: no word in it.
class LayoutElement final : public Component {
 public:
  bool ignoreLayout = false;
  Vec2 min{-1, -1}, preferred{-1, -1}, flexible{-1, -1};
};

enum class FitMode { None, Min, Preferred };

// Gives its own rectangle the size that its content asks for.
class ContentSizeFitter final : public Component {
 public:
  FitMode horizontal = FitMode::None, vertical = FitMode::Preferred;

  void OnEnable() override { Fit(); }
  void OnLateFrame() override { Fit(); }
  void Fit();
};

// Arranges its object's children in their order, again whenever something about them changed.
class LayoutGroup : public Component, public ILayoutItem, public ISizeListener {
 public:
  Margins padding;
  // Where the children lie in room that they leave.
  Anchor align{{0, 1}, {0, 1}};

  virtual void Arrange() = 0;

  void OnEnable() override { Arrange(); }
  void OnLateFrame() override { Arrange(); }
  void OnSizeChanged() override;

 protected:
  std::vector<RectTransform*> Items() const;
  // Along the axis, from the left or the top.
  void Place(RectTransform* item, int axis, float start, float size) const;
  float PaddingOf(int axis) const {
    return axis == 0 ? padding.left + padding.right : padding.top + padding.bottom;
  }
  // Room before the content when `used` of it is taken.
  float StartOf(int axis, float used) const;
};

// In a row (HorizontalLayoutGroup) or a column (VerticalLayoutGroup).
class LineLayoutGroup : public LayoutGroup {
 public:
  float spacing = 0;
  bool reversed = false;
  // Whether children get the size they ask for, or keep theirs.
  bool controlWidth = true, controlHeight = true;
  // Whether all children share the room that is left over.
  bool expandWidth = false, expandHeight = false;

  void Arrange() override;
  LayoutWish Wish(int axis) override;

 protected:
  explicit LineLayoutGroup(int axis) : _axis(axis) {}

 private:
  LayoutWish ItemWish(RectTransform* item, int axis) const;
  int _axis;
};

class HorizontalLayoutGroup final : public LineLayoutGroup {
 public:
  HorizontalLayoutGroup() : LineLayoutGroup(0) {}
};
class VerticalLayoutGroup final : public LineLayoutGroup {
 public:
  VerticalLayoutGroup() : LineLayoutGroup(1) {}
};

// Rows of equal cells, filled from the top left.
class GridLayoutGroup final : public LayoutGroup {
 public:
  Vec2 cellSize{100, 100};
  Vec2 spacing;
  // Cells in a row; 0: as many as fit.
  int columns = 0;

  void Arrange() override;
  LayoutWish Wish(int axis) override;

 private:
  int Columns(float width, int items) const;
};

}  // namespace engine
