#pragma once

#include "sim/staff/SkillExecutor.h"
#include "toolkit/core/EventBus.h"

namespace sim {

// The player's invitations count twice.
class DoublePromotionSkill : public SkillExecutor, public toolkit::IEventPublisher {
 public:
  void StartExecution() override;
  void StopExecution() override;

 private:
  bool _isStacked = false;
};

}  // namespace sim
