#pragma once

#include "inn/catalog/CharacterData.h"

namespace sim {

// What a manager's skill does while it runs. A start during a run replaces the run.
class SkillExecutor : public engine::Component {
 public:
  void Initialize(inn::CharacterData* source) { _source = source; }
  virtual void StartExecution() {}
  virtual void StopExecution() {}

 protected:
  // For skills that end by themselves: the run counts towards the next level, and the cooldown
  // begins. The status is still the skill's to set.
  void FinishRun();

  engine::Ref<inn::CharacterData> _source;
};

}  // namespace sim
