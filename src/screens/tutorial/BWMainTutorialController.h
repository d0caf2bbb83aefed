#pragma once

#include "screens/tutorial/BWTutorialControllerBase.h"

namespace screens {

// The tutorial "Main": a new player's first minutes. Its lessons are kept in the save, so it goes
// on with the one that was broken off.
class BWMainTutorialController final : public BWTutorialControllerBase {
 public:
  bool AllRequestFinished() const override;

 protected:
  engine::Routine InitializeTutorial() override;
  void TriggerNext() override;

 private:
  void TriggerCurrent();
};

}  // namespace screens
