/*
 * Announces the doubled promotion when the skill starts and takes it back when it stops, with
 * _isStacked keeping the two events in pairs.
 */
#include "sim/staff/DoublePromotionSkill.h"

#include "inn/messages/GameplayMessages.h"

namespace sim {

using inn::PromoteEvents;
using toolkit::EventBus;

ENGINE_TYPE(DoublePromotionSkill) {
  type.Base<SkillExecutor>();
}

void DoublePromotionSkill::StartExecution() {
  if (_isStacked) return;
  // Set before publishing, so a handler that starts the skill again cannot stack twice.
  _isStacked = true;
  EventBus::Instance().PublishEvent(this, PromoteEvents::StackPromotionMultiplier{.Multiplier = 2});
}

void DoublePromotionSkill::StopExecution() {
  if (!_isStacked) return;
  _isStacked = false;
  EventBus::Instance().PublishEvent(this, PromoteEvents::UnstackPromotionMultiplier{});
}

}  // namespace sim
