#pragma once

#include "engine/core/BoundEvent.h"
#include "engine/core/Component.h"

namespace sim {

class Area;
class NavigationControllerBase;
class ZoneController;

// Watches one way into an area. A guest who came for the zone is handed to it.
class AreaArrivalListener : public engine::Component {
 public:
  engine::BoundEvent<NavigationControllerBase*> Arrived;
  engine::BoundEvent<NavigationControllerBase*> ArrivedToTargetZone;

  void OnStart() override;
  void OnAreaVisited(NavigationControllerBase* navigator);

 private:
  ENGINE_DESCRIBED(AreaArrivalListener);
  engine::Ref<ZoneController> _zone;
  engine::Ref<Area> _comesFrom;
  engine::Ref<Area> _targetArea;
};

}  // namespace sim
