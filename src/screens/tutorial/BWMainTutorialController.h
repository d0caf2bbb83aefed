#pragma once

#include "screens/tutorial/BWTutorialControllerBase.h"

namespace screens {

// The tutorial "Main". It has no lessons so far, so it is finished as soon as it starts.
class BWMainTutorialController final : public BWTutorialControllerBase {
 public:
  bool AllRequestFinished() const override { return true; }
  void OnStart() override;

 private:
  engine::Routine InitializeTutorial();
};

}  // namespace screens
