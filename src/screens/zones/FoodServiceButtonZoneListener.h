#pragma once

#include "engine/core/BoundEvent.h"
#include "engine/core/Component.h"
#include "inn/catalog/ZoneData.h"

namespace screens {

// Tells whether the zone that the player looks at serves food.
class FoodServiceButtonZoneListener final : public engine::Component {
 public:
  engine::BoundEvent<> FoodServiceFound, FoodServiceNotFound;

  void OnStart() override;

 private:
  ENGINE_DESCRIBED(FoodServiceButtonZoneListener);
  void CheckZone();
  void Notify();
  void OnUnlocked(inn::UnlockData&) { Notify(); }

  engine::Ref<inn::ZoneData> _currentZone;
  engine::Listening _ofZone;
};

}  // namespace screens
