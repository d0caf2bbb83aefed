#pragma once

#include "engine/core/BoundEvent.h"
#include "engine/core/Component.h"
#include "inn/catalog/ZoneData.h"

namespace screens {

// Tells the scene which zone the player looks at.
class ZoneSelectedListener final : public engine::Component {
 public:
  // The chosen zone is or gets unlocked.
  engine::BoundEvent<> SelectedZoneUnlocked;
  engine::BoundEvent<> TargetZoneSelected, TargetZoneDeselected;
  engine::BoundEvent<> ZoneSelectedLocked, ZoneSelectedUnlocked;
  engine::BoundEvent<> ZoneChanged;

  void OnStart() override;

 private:
  ENGINE_DESCRIBED(ZoneSelectedListener);
  void OnZoneChanged();
  void OnUnlocked(inn::UnlockData& unlock);

  engine::Ref<inn::ZoneData> _zoneTarget;
  engine::Ref<inn::ZoneData> _currentZone;
  engine::Listening _ofZone;
};

}  // namespace screens
