#pragma once

#include "engine/core/Component.h"
#include "engine/world/Camera.h"

namespace screens {

// Puts the camera, the main one unless another is set, to a zone's place.
class ZoneCameraSettings final : public engine::Component {
 public:
  void OnZoneSelected();

 private:
  ENGINE_DESCRIBED(ZoneCameraSettings);
  engine::Ref<engine::Camera> _cameraTarget;
  engine::Vec3 _cameraPosition;
};

}  // namespace screens
