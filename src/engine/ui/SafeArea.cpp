/*
 * Turns the screen's safe area into anchors, as fractions of the screen. Fit runs on enabling and
 * in each frame, but sets anchors only when area or screen size changed.
 */
#include "engine/ui/SafeArea.h"

#include "engine/app/Input.h"

namespace engine {

ENGINE_TYPE(SafeArea) {
  type.Base<Component>();
  ENGINE_FIELDS(left, bottom, right, top);
}

void SafeArea::Fit() {
  Vec2 screen{static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
  Rect area = Screen::SafeArea();
  RectTransform* rect = Owner()->Rect();
  if (!rect || screen.x <= 0 || screen.y <= 0 || (area == _fitted && screen == _screen)) return;
  _fitted = area;
  _screen = screen;
  // An area starting at y 100 on a screen 2000 high puts the lower anchor at 0.05.
  rect->SetAnchors({left ? area.x / screen.x : 0, bottom ? area.y / screen.y : 0},
                   {right ? area.Right() / screen.x : 1, top ? area.Top() / screen.y : 1});
}

}  // namespace engine
