#pragma once

#include "sim/staff/SkillExecutor.h"

namespace sim {

class GuestHolder;
class WorkerManagerHolder;

// The guard throws unwanted guests out.
class GuardSkill : public SkillExecutor {
 public:
  void StartExecution() override;
  void StopExecution() override;

 private:
  ENGINE_DESCRIBED(GuardSkill);
  engine::Routine StopUnwantedGuests();
  void Face(int direction);
  // Someone unwanted within the guard's reach, or none.
  GuestHolder* FindIntruder() const;

  engine::Ref<WorkerManagerHolder> _currentHolder;
  float _minXPosition = -6.05f;
};

}  // namespace sim
