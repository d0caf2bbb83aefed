#pragma once

#include "engine/core/Component.h"
#include "inn/catalog/ZoneData.h"

namespace screens {

// The arrows to the zones beside the current one. Locked ones can be looked at too.
class ZoneNavigationView final : public engine::Component {
 public:
  void OnLeftZoneClicked() { Go(&inn::ZoneData::LeftZone); }
  void OnRightZoneClicked() { Go(&inn::ZoneData::RightZone); }
  void OnUpZoneClicked() { Go(&inn::ZoneData::UpwardsZone); }
  void OnDownZoneClicked() { Go(&inn::ZoneData::DownwardsZone); }

  void OnStart() override;

 private:
  ENGINE_DESCRIBED(ZoneNavigationView);
  void Go(engine::Ref<inn::ZoneData> inn::ZoneData::* neighbour);
  void Refresh();

  engine::Ref<engine::SceneObject> _leftArrow, _rightArrow, _upArrow, _downArrow;
};

}  // namespace screens
