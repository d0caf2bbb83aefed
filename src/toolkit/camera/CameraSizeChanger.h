#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/world/Camera.h"

namespace toolkit {

// Gives an orthographic camera the size authored for the shape nearest to the screen's.
class CameraSizeChanger : public engine::Component {
 public:
  struct AspectConfig {
    float Ratio = 1;  // width by height
    float Size = 5;
  };

  // Call it again when the screen has changed.
  void RefreshCameraSize();
  void OnStart() override { RefreshCameraSize(); }

 private:
  ENGINE_DESCRIBED(CameraSizeChanger);
  engine::Ref<engine::Camera> _targetCamera;
  std::vector<AspectConfig> _aspectConfigs;
};

}  // namespace toolkit
