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
  engine::Ref<inn::CharacterData> _source;
};

}  // namespace sim
