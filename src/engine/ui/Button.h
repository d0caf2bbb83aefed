#pragma once

#include "engine/ui/Selectable.h"

namespace engine {

// Raises its event when tapped.
class Button : public Selectable, public IPointerClick {
 public:
  BoundEvent<> onClick;

  // As if tapped; does nothing while it takes no input.
  void Click();
  void OnPointerClick(PointerEvent&) override { Click(); }
};

}  // namespace engine
