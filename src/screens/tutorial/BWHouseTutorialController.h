#pragma once

#include "inn/catalog/ZoneData.h"
#include "screens/tutorial/BWTutorialControllerBase.h"

namespace screens {

// The tutorial "HouseTutorial": how to decorate, the first time that the player is in the open
// house. Broken off, it begins anew, in an empty room.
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
  engine::Routine WaitForHome();
  void TriggerCurrent();

  engine::Ref<inn::ZoneData> _houseZone;
};

}  // namespace screens
