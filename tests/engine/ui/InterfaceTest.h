/*
 * Sets up a screen and an overlay canvas of equal size, so a place on the canvas is also a place
 * on the screen. Tests build rectangles on it with Box and then touch them through Pointer or
 * Swipe. Each move of a swipe runs a frame, but the press and the release do not.
 */
#pragma once

#include "TestGame.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/GraphicRaycaster.h"
#include "engine/ui/Picture.h"

namespace engine {

// A game with one overlay canvas whose units are pixels.
class InterfaceTest : public TestGame {
 protected:
  InterfaceTest() {
    Screen::SetSize(540, 960);
    canvas = new SceneObject("Canvas");
    canvas->Add<Canvas>()->reference = {540, 960};
    canvas->Get<Canvas>()->Fit();
    canvas->Add<GraphicRaycaster>();
  }

  // Its lower left corner at a place of the parent's.
  SceneObject* Box(const char* name, Rect rect, SceneObject* parent = nullptr) {
    auto* object = new SceneObject(name, parent ? parent : canvas);
    auto* transform = object->Add<RectTransform>();
    // With anchors and pivot all at the lower left, the size does not shift the place.
    transform->SetAnchors({0, 0}, {0, 0});
    transform->SetPivot({0, 0});
    transform->SetSize(rect.Size());
    transform->SetAnchoredPosition({rect.x, rect.y});
    object->Add<Picture>();
    return object;
  }
  void Swipe(Vec2 from, Vec2 to, int steps = 4) {
    Pointer::Process(0, TouchPhase::Began, from);
    // The last step lands exactly on the end, so the release comes without a further move.
    for (int i = 1; i <= steps; ++i) {
      Pointer::Process(0, TouchPhase::Moved,
                       Lerp(from, to, static_cast<float>(i) / static_cast<float>(steps)));
      Frame();
    }
    Pointer::Process(0, TouchPhase::Ended, to);
  }

  SceneObject* canvas;
};

}  // namespace engine
