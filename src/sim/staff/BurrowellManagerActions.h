#pragma once

#include "engine/core/Component.h"

namespace sim {

class HamsterNavigationController;
class NavigationControllerBase;
class WorkerManagerHolder;

// The inn's own manager roams the lobby while the skill runs. Bind the handlers to the figure's
// events.
class BurrowellManagerActions : public engine::Component {
 public:
  void OnCreate() override;

  void OnManagerEnabled() {}
  void OnSkillActivated();
  void OnCoolDownStarted();
  void OnManagerDisabled();

 private:
  ENGINE_DESCRIBED(BurrowellManagerActions);
  engine::Routine WaitToRun();
  void PointReached(NavigationControllerBase* navigator);
  void Roam();

  engine::Ref<WorkerManagerHolder> _holder;
  engine::Ref<HamsterNavigationController> _navigation;
};

}  // namespace sim
