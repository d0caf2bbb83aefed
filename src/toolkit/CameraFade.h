#pragma once

#include "engine/core/Component.h"

namespace toolkit {

// Wipes the screen shut and open again, for authored events.
class CameraFade : public engine::Component {
 public:
  void Fade();
};

}  // namespace toolkit
