#pragma once

#include <vector>

#include "engine/ui/PointerEvent.h"

namespace toolkit {

// Hands the taps on a surface to what lies behind it. Call its methods from the surface's own
// handlers.
class TapPassage {
 public:
  // `behind` is what the finger would have met without the surface.
  void Press(engine::PointerEvent& event, const engine::PointerHit& behind);
  void Release(engine::PointerEvent& event);
  void Click(engine::PointerEvent& event);
  // The touch is no tap: neither release nor click will come.
  void Drop(engine::PointerEvent& event);

 private:
  // Each finger has its own: players tap with two thumbs.
  struct Touched {
    int finger;
    engine::PointerHit hit;
    engine::Ref<engine::SceneObject> taker;
  };
  Touched* Find(int finger);
  std::vector<Touched> _touched;
};

}  // namespace toolkit
