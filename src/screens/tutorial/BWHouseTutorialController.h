#pragma once

#include "inn/catalog/ZoneData.h"
#include "screens/tutorial/BWTutorialControllerBase.h"

namespace house_activities {
class GridShapeBuilder;
}

namespace screens {

// The tutorial "HouseTutorial": how to decorate, the first time that the player is in the open
// house. Broken off, it begins anew, without what it had the player put there. Who has furnished
// the house in another way needs no lesson.
class BWHouseTutorialController final : public BWTutorialControllerBase,
                                        public toolkit::IEventPublisher {
 public:
  bool AllRequestFinished() const override;

 protected:
  engine::Routine InitializeTutorial() override;
  void TriggerNext() override;

 private:
  ENGINE_DESCRIBED(BWHouseTutorialController);
  void OnUnlockStateChanged(inn::UnlockData& house);
  void OnZoneChanged();
  bool IsAtHome() const;
  bool HasFurnished(const house_activities::GridShapeBuilder& house) const;
  engine::Routine WaitForHome();
  void TriggerCurrent();

  engine::Ref<inn::ZoneData> _houseZone;
};

}  // namespace screens
