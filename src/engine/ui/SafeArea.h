#pragma once

#include "engine/ui/RectTransform.h"

namespace engine {

// Keeps its rectangle, which should stretch over the canvas, clear of notches and round corners.
class SafeArea final : public Component {
 public:
  bool left = true, bottom = true, right = true, top = true;

  void OnEnable() override { Fit(); }
  void OnFrame() override { Fit(); }

 private:
  void Fit();
  Rect _fitted;
  Vec2 _screen;
};

}  // namespace engine
