/*
 * Declares a skill that runs as one routine, which StopExecution can cut off at any wait.
 */
#pragma once

#include "sim/staff/SkillExecutor.h"

namespace sim {

// Fills the inn with guests.
class CaptainSkill : public SkillExecutor {
 public:
  void StartExecution() override;
  void StopExecution() override { StopAllRoutines(); }

 private:
  ENGINE_DESCRIBED(CaptainSkill);
  engine::Routine Spawn();

  float _coolDown = 3;
  float _initialWait = 3;
  // Applies to repeats only; the first wave takes whatever is free.
  int _minAvailableCapacityToRepeat = 15;
};

}  // namespace sim
