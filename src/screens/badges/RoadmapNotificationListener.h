#pragma once

#include "engine/core/Component.h"
#include "toolkit/badges/INotifier.h"

namespace inn {
class ZoneData;
class ZonesGroup;
}  // namespace inn

namespace screens {

// The player owns all furniture of a zone, and the roadmap has yet to celebrate it. Bind what opens
// the roadmap to `OnNotificationConsumed`: until then the badge stays.
class RoadmapNotificationListener final : public engine::Component, public toolkit::INotifier {
 public:
  // Whether the zone that was judged last is complete.
  bool ShouldNotify() const override { return _shouldNotify; }
  void OnNotificationConsumed();

  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(RoadmapNotificationListener);
  engine::Routine Begin();
  void OnFurnitureUnlocked(inn::ZoneData* zone);
  engine::Routine Judge(inn::ZoneData* zone);

  engine::Ref<inn::ZonesGroup> _zones;
  bool _shouldNotify = false;
  bool _zoneIsComplete = false;
};

}  // namespace screens
