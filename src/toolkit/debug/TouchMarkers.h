#pragma once

#include <vector>

#include "toolkit/debug/TouchPoint.h"

namespace toolkit {

// Lays a marker of its own under each finger; beside the `PointerInput` that says how they look.
class TouchMarkers : public engine::Component {
 public:
  void OnFrame() override;

 private:
  ENGINE_DESCRIBED(TouchMarkers);
  std::vector<engine::Ref<TouchPoint>> _markers;  // by finger
};

}  // namespace toolkit
