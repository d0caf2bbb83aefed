/*
 * Updates the bar every 0.1 seconds and ends by itself once the status is no longer Cooling.
 */
#include "sim/staff/SkillBar.h"

namespace sim {

engine::Routine FillWhileCooling(engine::Ref<inn::CharacterData> manager,
                                 engine::Ref<engine::Slider> bar) {
  while (manager->GetSkillStatus() == inn::CharacterData::SkillStatus::Cooling) {
    if (bar) bar->SetValue(manager->SkillCooldownRemaining());
    co_await engine::Seconds(0.1);
  }
}

}  // namespace sim
