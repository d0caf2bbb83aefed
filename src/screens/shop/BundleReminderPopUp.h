#pragma once

#include "engine/core/Component.h"

namespace house_activities {
class RoadmapController;
}
namespace inn {
class DailyRewardsManager;
class ProductsCatalogData;
}  // namespace inn

namespace screens {

// Once a session it tells of a bundle that is on offer for some days and wasn't seen yet.
class BundleReminderPopUp : public engine::Component {
 public:
  void OnStart() override;

 private:
  ENGINE_DESCRIBED(BundleReminderPopUp);
  engine::Routine Remind();
  // False when there is nothing to tell.
  bool Show();

  engine::Ref<inn::ProductsCatalogData> _bundles;
  engine::Ref<house_activities::RoadmapController> _roadmapController;
  engine::Ref<inn::DailyRewardsManager> _dailyRewards;
};

}  // namespace screens
