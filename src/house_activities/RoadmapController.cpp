/*
 * Decides whether the roadmap's dialog is due, from the zones still to be unlocked and a saved
 * date. Asking changes nothing: until RegisterLastOpenedDate is called, the answer can stay true
 * all day.
 */
#include "house_activities/RoadmapController.h"

#include <algorithm>

#include "framework/save/SaveManager.h"
#include "framework/time/NTimeManager.h"
#include "inn/Neighbours.h"
#include "inn/catalog/ZoneData.h"

namespace house_activities {

using framework::NTimeManager;
using framework::SaveManager;

ENGINE_TYPE(RoadmapController) {
  type.Base<engine::DataAsset>();
  ENGINE_FIELDS(_zones, _roadmapLastOpenedDateVar);
}

bool RoadmapController::HasTargetZones() const {
  // A missing group gives false, and empty entries are passed over.
  return _zones && std::ranges::any_of(_zones->Zones(), [](const auto& zone) {
           return zone && zone->IsToBeUnlocked();
         });
}

engine::DateTime RoadmapController::RoadmapLastOpenedDate() const {
  return SaveManager::GetPersistentVariable<engine::DateTime>(_roadmapLastOpenedDateVar);
}

void RoadmapController::RegisterLastOpenedDate() {
  SaveManager::SetPersistentVariable(_roadmapLastOpenedDateVar, NTimeManager::Today());
}

bool RoadmapController::ShouldTriggerConstructorDialog(bool isFromStart) const {
  // The tutorial matters only when called from the start. Last opened today gives 0 days and no
  // dialog, yesterday gives 1.
  return HasTargetZones() &&
         (!isFromStart || inn::Neighbours::Current().isTutorialFinished("Main")) &&
         (NTimeManager::Today() - RoadmapLastOpenedDate()).Days() > 0;
}

}  // namespace house_activities
