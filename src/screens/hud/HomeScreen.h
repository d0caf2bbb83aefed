#pragma once

#include "engine/core/Component.h"

namespace engine {
class CanvasGroup;
}

namespace screens {

// The home screen as a whole. What needs the bare view of the inn hides it for the time.
class HomeScreen : public engine::Component {
 public:
  // Nothing happens without a home screen.
  static void Show(bool shown);

 private:
  ENGINE_DESCRIBED(HomeScreen);
  engine::Ref<engine::CanvasGroup> _widgets;
};

}  // namespace screens
