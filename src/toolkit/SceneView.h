#pragma once

#include "engine/core/Component.h"
#include "toolkit/CameraSettings.h"

namespace toolkit {

// Beside a `CameraDrag`: the view that its scene opens with, and how far it may be dragged.
class SceneView final : public engine::Component {
 public:
  void OnStart() override;

 private:
  ENGINE_DESCRIBED(SceneView);
  CameraSettings _settings;
};

}  // namespace toolkit
