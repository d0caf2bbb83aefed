#pragma once

#include "engine/core/Component.h"

namespace engine {
class CanvasGroup;
}

namespace screens {

// A part of the home screen. What needs the bare view of the inn hides them all for the time.
class HomeScreen : public engine::Component {
 public:
  // Nothing happens without one.
  static void Show(bool shown);

 private:
  ENGINE_DESCRIBED(HomeScreen);
  engine::Ref<engine::CanvasGroup> _widgets;
};

}  // namespace screens
