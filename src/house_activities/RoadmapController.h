#pragma once

#include "engine/core/Asset.h"
#include "engine/platform/DateTime.h"

namespace inn {
class ZonesGroup;
}

namespace house_activities {

// Says when the roadmap tells the player where to go next: at most once a day, while there is a zone
// left to open.
class RoadmapController : public engine::DataAsset {
 public:
  bool HasTargetZones() const;
  bool ShouldTriggerConstructorDialog(bool isFromStart) const;
  engine::DateTime RoadmapLastOpenedDate() const;
  void RegisterLastOpenedDate();

 private:
  ENGINE_DESCRIBED(RoadmapController);
  engine::Ref<inn::ZonesGroup> _zones;
  std::string _roadmapLastOpenedDateVar;
};

}  // namespace house_activities
