/*
 * Answers the check of the device's online services with the status set beforehand, through the
 * service thread's queue.
 */
#include "services/OnlineDependencies.h"

#include "engine/core/GameRun.h"
#include "services/ServiceThread.h"

namespace services {

void OnlineDependencies::CheckAndFix(std::function<void(DependencyStatus)> answer) const {
  if (answers == Answers::Never) return;
  // The status is copied now, so a change before the answer comes doesn't alter it.
  engine::State<ServiceThread>().Reply([answer, result = status] { answer(result); });
}

ENGINE_ENUM(DependencyStatus, Available, UnavailableDisabled, UnavailableInvalid,
            UnavailableMissing, UnavailablePermission, UnavailableUpdateRequired,
            UnavailableUpdating, UnavailableOther);

}  // namespace services
