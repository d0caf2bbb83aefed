#pragma once

#include "sim/staff/SkillExecutor.h"

namespace sim {

class IVisitorsController;
class WorkerManagerHolder;

// The guard throws unwanted guests out.
class GuardSkill : public SkillExecutor {
 public:
  void StartExecution() override;
  void StopExecution() override;

 private:
  ENGINE_DESCRIBED(GuardSkill);
  engine::Routine StopUnwantedGuests();
  void Face(float direction);

  engine::Ref<WorkerManagerHolder> _currentHolder;
  float _minXPosition = -6.05f;
};

}  // namespace sim
