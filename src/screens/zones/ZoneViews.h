#pragma once

#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "inn/catalog/ZoneData.h"
#include "toolkit/camera/CameraDrag.h"
#include "toolkit/widgets/ScreenChangesReporter.h"

namespace screens {

// Beside the camera that the player drags: where it shows each zone, how far it may go there, and
// what is played.
class ZoneViews final : public engine::Component {
 public:
  struct View {
    engine::Ref<inn::ZoneData> zone;
    toolkit::CameraSettings settings;
    // A track of its own, once the zone is open.
    std::string music;
  };

  // After something else had the camera.
  void ShowCurrentZone();

  void OnStart() override;

 private:
  ENGINE_DESCRIBED(ZoneViews);
  const View* CurrentView() const;
  void OnZoneChanged();
  void OnScreenChanged(toolkit::IEventPublisher*,
                       const toolkit::ScreenChangesReporter::ScreenChanged&);
  void OnUnlockChanged(inn::UnlockData&) { ChooseMusic(); }
  void ChooseMusic();

  std::vector<View> _views;
};

}  // namespace screens
