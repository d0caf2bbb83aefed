#pragma once

#include <array>
#include <optional>
#include <string_view>

#include "engine/core/Component.h"

namespace engine {

class Camera;

// The part of the parent's rectangle that an interface object holds on to, in 0..1 from its lower
// left. Authored by name ("top left", "center", "bottom"), stretched along one side ("top stretch",
// "left stretch") or over all ("stretch").
struct Anchor {
  Vec2 min{0.5f, 0.5f}, max{0.5f, 0.5f};

  static std::optional<Anchor> Parse(std::string_view name);
  bool operator==(const Anchor&) const = default;
};

// Free room on each side.
struct Margins {
  float left = 0, bottom = 0, right = 0, top = 0;
  bool operator==(const Margins&) const = default;
};

// What copies take along of a rectangle that was laid out already.
struct RectState {
  bool placed = false;
  Vec2 sizeDelta;
  Vec2 size;
  Vec2 reference;  // where an anchored position of zero lies in the parent's space
};

// The rectangle of an interface object, authored as "Rect". Its object's position is that of the
// pivot, so moving the object by either means is the same.
//
//   "Rect": {"anchor": "top left", "position": [20, -20], "size": [200, 80]}
//   "Rect": {"anchor": "stretch", "margins": [20, 20, 20, 100]}   left, bottom, right, top
//
// "pivot" is the anchor's point unless it is given; along a stretched side it is the middle.
class RectTransform final : public Component {
 public:
  Vec2 AnchorMin() const { return Placed()._anchor.min; }
  Vec2 AnchorMax() const { return Placed()._anchor.max; }
  Vec2 Pivot() const { return *Placed()._pivot; }
  // These keep position and size delta as they are.
  void SetAnchors(Vec2 min, Vec2 max);
  void SetPivot(Vec2 pivot);

  // Of the pivot, from its place among the anchors.
  Vec2 AnchoredPosition() const;
  void SetAnchoredPosition(Vec2 position);
  // The size beyond that of the anchors; the whole size where they are one point.
  Vec2 SizeDelta() const { return Placed()._state.sizeDelta; }
  void SetSizeDelta(Vec2 delta);
  // Of the lower left corner from the lower left anchor, and of the upper right ones.
  Vec2 OffsetMin() const { return AnchoredPosition() - SizeDelta() * Pivot(); }
  Vec2 OffsetMax() const { return AnchoredPosition() + SizeDelta() * (Vec2{1, 1} - Pivot()); }
  void SetOffsets(Vec2 min, Vec2 max);

  Vec2 Size() const { return Placed()._state.size; }
  // Keeps the anchors.
  void SetSize(Vec2 size);
  float Width() const { return Size().x; }
  float Height() const { return Size().y; }
  // In the object's own space.
  engine::Rect Rect() const;
  // Bottom left, top left, top right, bottom right.
  std::array<Vec3, 4> WorldCorners() const;

  // For a screen point in pixels. Without a camera the rectangle lies in an overlay canvas. None
  // when the plane is seen edge-on or lies behind the camera.
  std::optional<Vec3> ScreenToWorld(Vec2 screen, const Camera* camera = nullptr) const;
  std::optional<Vec2> ScreenToLocal(Vec2 screen, const Camera* camera = nullptr) const;
  bool ContainsScreenPoint(Vec2 screen, const Camera* camera = nullptr) const;

  // The rectangle above it, if the parent has one.
  RectTransform* ParentRect() const;

  void OnAttach() override;
  void OnReparent(KeepPlace keep) override;
  void OnCreate() override { Placed(); }

 private:
  ENGINE_DESCRIBED(RectTransform);

  const RectTransform& Placed() const {
    if (!_state.placed) const_cast<RectTransform*>(this)->PlaceFirst();
    return *this;
  }
  void PlaceFirst();
  // Takes up the parent's rectangle as it is now; children follow when the own one changed.
  void Update(Vec2 anchoredPosition);
  Vec2 Reference() const;
  Vec2 AnchoredSize() const;
  void PlaceChildren();

  Anchor _anchor;
  std::optional<Vec2> _pivot;
  Vec2 _position;
  Vec2 _size{100, 100};
  Margins _margins;
  RectState _state;
};

// Told to components of an object whose rectangle got another size.
class ISizeListener {
 public:
  virtual ~ISizeListener() = default;
  virtual void OnSizeChanged() = 0;
};

}  // namespace engine
