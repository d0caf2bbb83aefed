#pragma once

#include "engine/core/BoundEvent.h"
#include "engine/core/Component.h"
#include "inn/catalog/ZoneData.h"

namespace screens {

// Tells the scene whether a zone is unlocked: at the start, and when it becomes so.
class ZoneUnlockedListener final : public engine::Component {
 public:
  engine::BoundEvent<> ZoneUnlocked, ZoneLocked;

  void OnStart() override;

 private:
  ENGINE_DESCRIBED(ZoneUnlockedListener);
  void OnUnlocked(inn::UnlockData& unlock);

  engine::Ref<inn::ZoneData> _targetZone;
};

}  // namespace screens
