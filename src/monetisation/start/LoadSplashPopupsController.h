#pragma once

#include "engine/core/Component.h"

namespace monetisation {

class SplashScreenController;

// Asks the start's questions over the game scene instead of before it:
// `BasicSetupData::showPopupsInNextScene`.
class LoadSplashPopupsController final : public engine::Component {
 public:
  void Init(SplashScreenController* splash);
  // Started once the game scene is there.
  engine::Routine WaitToShowPopups();

  void OnCreate() override;

 private:
  void OnStartLoading() { _startLoading = true; }

  bool _startLoading = false;
  engine::Ref<SplashScreenController> _splashScreenController;
};

}  // namespace monetisation
