#pragma once

#include "engine/core/BoundEvent.h"
#include "inn/catalog/CharacterData.h"
#include "sim/visuals/VisualContainer.h"

namespace engine {
class Slider;
}

namespace sim {

class HamsterAnimator;

// A manager's figure in the inn, and the bar of its skill.
class WorkerManagerHolder : public engine::Component {
 public:
  engine::BoundEvent<> CoolingStarted;
  // The skill was cooling already when the scene started; see `_useCoolingStartedAlways`.
  engine::BoundEvent<> CoolingStartedFromStart;
  engine::BoundEvent<> SkillExecutionStarted;
  engine::BoundEvent<> ManagerEnabled;
  engine::BoundEvent<> ManagerDisabled;

  void OnStart() override;
  void OnDestroy() override;

  // The manager's figure; none while there is none. The newest one counts.
  static WorkerManagerHolder* Find(const inn::CharacterData* manager);

  sim::VisualContainer* VisualContainer() const { return _visualContainer; }
  // None until the manager's look is there.
  HamsterAnimator* Animator() const;

  // Nothing happens without a look.
  void TransitionToHi();
  void TransitionToHappy();
  void TransitionToRun();
  void TransitionToSleeping();

 private:
  ENGINE_DESCRIBED(WorkerManagerHolder);
  void OnSkillStatusChanged(inn::CharacterData* manager);
  void OnUseChanged(inn::UseData& use);

  engine::Ref<inn::CharacterData> _manager;
  engine::Ref<engine::Slider> _skillProgressBar;
  bool _useCoolingStartedAlways = true;
  engine::Ref<sim::VisualContainer> _visualContainer;
  bool _initialized = false;
};

}  // namespace sim
