/*
 * Adds one to the level progress and stamps the finish time in UTC, from which the cooldown is
 * counted.
 */
#include "sim/staff/SkillExecutor.h"

#include "engine/app/Platform.h"

namespace sim {

ENGINE_TYPE(SkillExecutor) {
  type.Base<engine::Component>();
}

void SkillExecutor::FinishRun() {
  _source->UpgradeData().SetCurrentProgress(_source->UpgradeData().CurrentProgress() + 1);
  _source->SetLastTimeSkillFinished(engine::Platform::Current().clock->UtcNow());
}

}  // namespace sim
