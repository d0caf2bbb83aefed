/*
 * Fits interface rectangles by scale, by copying another rectangle, by height or by grid cell
 * size. The orientation is read once, when the component is created or started, so a later
 * rotation isn't followed.
 */
#include "framework/helpers/ScreenFitting.h"

#include "engine/app/Input.h"
#include "engine/core/SceneObject.h"

namespace framework {

ENGINE_TYPE(ScaleRectTransformDependingScreenOrientation) {
  ENGINE_FIELDS(scaleLandscape, scalePortrait);
}
ENGINE_TYPE(SetRectTransformDepedingScreenOrientation) {
  type.Field("setLandscape", &SetRectTransformDepedingScreenOrientation::_setLandscape);
  type.Field("setPortraitscape", &SetRectTransformDepedingScreenOrientation::_setPortraitscape);
}
ENGINE_TYPE(AutoHeight) {
  type.Field("layoutElementComponent", &AutoHeight::_layoutElementComponent);
}
ENGINE_TYPE(Calcule) {
  type.Field("Grid", &Calcule::_grid);
}

namespace {

bool IsLandscape() {
  // A square screen counts as portrait.
  return engine::Screen::Width() > engine::Screen::Height();
}

// That many levels up, or the nearest one above.
engine::Vec2 SizeAbove(const engine::SceneObject* object, int levels) {
  // Counts the levels first, then goes on past objects without a rectangle. Running out of parents
  // gives a zero size.
  for (; object && levels > 0; --levels) object = object->Parent();
  while (object && !object->Rect()) object = object->Parent();
  return object ? object->Rect()->Size() : engine::Vec2{};
}

}  // namespace

void ScaleRectTransformDependingScreenOrientation::OnCreate() {
  float scale = IsLandscape() ? scaleLandscape : scalePortrait;
  Owner()->SetLocalScale({scale, scale, scale});
}

void SetRectTransformDepedingScreenOrientation::OnCreate() {
  engine::RectTransform* wanted = IsLandscape() ? _setLandscape : _setPortraitscape;
  // With no rectangle set for this orientation, the object keeps its own place and size.
  if (!wanted || !Owner()->Rect()) return;
  Owner()->Rect()->SetAnchoredPosition(wanted->AnchoredPosition());
  Owner()->Rect()->SetSize(wanted->Size());
}

void AutoHeight::OnStart() {
  if (_layoutElementComponent) _layoutElementComponent->preferred.y = SizeAbove(Owner(), 2).y;
}

void Calcule::OnStart() {
  if (!_grid) return;
  engine::Vec2 room = SizeAbove(Owner(), 3);
  engine::Vec2 share = IsLandscape() ? engine::Vec2{0.5f, 1} : engine::Vec2{1, 0.5f};
  const auto& padding = _grid->padding;
  // Each cell gives up the full spacing and padding. In landscape, a room 1000 wide with spacing
  // 10 and padding 20 on both sides gives 500 - 50 = 450.
  _grid->cellSize = {room.x * share.x - (_grid->spacing.x + padding.left + padding.right),
                     room.y * share.y - (_grid->spacing.y + padding.top + padding.bottom)};
}

}  // namespace framework
