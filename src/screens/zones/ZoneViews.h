#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "inn/catalog/ZoneData.h"
#include "toolkit/camera/CameraDrag.h"

namespace screens {

// Beside the camera that the player drags: where it shows each zone, and how far it may go there.
class ZoneViews final : public engine::Component {
 public:
  struct View {
    engine::Ref<inn::ZoneData> zone;
    toolkit::CameraSettings settings;
  };

  // After something else had the camera.
  void ShowCurrentZone();

  void OnStart() override;

 private:
  ENGINE_DESCRIBED(ZoneViews);

  std::vector<View> _views;
};

}  // namespace screens
