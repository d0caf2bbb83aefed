/*
 * Gives activities their identity, their kind and their template, and answers who takes part in
 * them. Join has to run before the id, the scene or the rules are of use: until then the id is 0
 * and the rules know no activity. Templates are loaded when first asked for and then kept with the
 * data. Background activities add points, which are found by their GUID.
 */
#include "narrative/scenes/NActivityData.h"

#include <algorithm>

#include "engine/core/AssetStore.h"
#include "engine/platform/Log.h"
#include "narrative/scenes/NActorActivityController.h"
#include "narrative/scenes/NSceneData.h"

namespace narrative {

std::string NActivityData::FullDataName() const {
  return engine::Format("({0}) {1}", id, DataName());
}

// A class without a row in the utility's table counts as Basic, with nothing in the log.
NActivityType NActivityData::Type() const {
  const NActivityType* type = NActivityUtility::GetActivityTypeFromSystemType(typeid(*this));
  return type ? *type : NActivityType::Basic;
}

void NActivityData::Join(NSceneData& owner) {
  scene = &owner;
  // Scene 1 and local id 3 give 1003. Local ids must stay within 0 to 999, because the database
  // divides by 1000 to find the scene again: local id 1000 in scene 1 would give 2000 and be
  // sought in scene 2.
  id = owner.Id() * kActivitiesOfScene + localId;
  // Without this link the rules would use id 0 for their appear date, and could not be found among
  // the forced ones.
  exclusions.activityData = this;
}

NActivityController* NActivityData::ActivityController() const {
  auto& controller = runtimeCachedActivityController;
  if (controller) return controller;
  // A failed load leaves the cache empty, so the next call tries again and logs again.
  controller = engine::Assets::Load<NActivityController>(activityControllerPrefabPathInResources);
  if (!controller) {
    engine::Log::Error("The activity {} has no controller \"{}\"", FullDataName(),
                       activityControllerPrefabPathInResources);
  }
  return controller;
}

// --- Characters ---------------------------------------------------------------------------------

bool NCharacterActivityData::HasCharacter(const TovraCharacter* character) const {
  return character && std::ranges::count(characters, character);
}

bool NCharacterActivityData::HasAnyCharacter(
    const std::vector<engine::Ref<TovraCharacter>>& wanted) const {
  return std::ranges::any_of(wanted, [this](const TovraCharacter* c) { return HasCharacter(c); });
}

bool NCharacterActivityData::HasTovraCharacter(const std::string& name) const {
  // Entries without a character are passed over, since their name can't be read.
  return std::ranges::any_of(characters,
                             [&](const TovraCharacter* c) { return c && c->NameText() == name; });
}

bool NCharacterActivityData::HasAnyTovraCharacter(const std::vector<std::string>& names) const {
  return std::ranges::any_of(names,
                             [this](const std::string& name) { return HasTovraCharacter(name); });
}

bool NCharacterActivityData::CanBeBackupCharacter() const {
  const NNarrativeActivityExclusions& rules = Exclusions();
  return characters.size() == 1 && !rules.HasTutorialMembers() &&
         !rules.HasOverwrittenActivities() && !rules.HasActivityExclusions() &&
         !rules.HasItemsExclusions();
}

// --- Actors -------------------------------------------------------------------------------------

NActorActivityController* NActorActivityData::ActorActivityController() const {
  // None both when the template can't be loaded and when it is a controller of another class.
  return dynamic_cast<NActorActivityController*>(ActivityController());
}

framework::Guid NBackgroundPointData::InstanceId() {
  // The new id is stored as text, so later calls give the same one. Text that isn't a GUID is
  // kept, and gives the default id.
  if (instanceId.empty()) instanceId = framework::Guid::Generate().ToText();
  return framework::Guid::Parse(instanceId).value_or(framework::Guid());
}

NBackgroundPointData* NBackgroundActivityData::GetPointDataByGuid(const framework::Guid& id) {
  // The search itself gives ids to the points it passes that have none. The result points into
  // pointsData, and is lost when that list moves its elements.
  auto found = std::ranges::find_if(
      pointsData, [&](NBackgroundPointData& point) { return point.InstanceId() == id; });
  return found == pointsData.end() ? nullptr : &*found;
}

ENGINE_TYPE(NActivityData) {
  type.Base<engine::DataAsset>();
  // The full id, the scene and the cached template are not listed, as Join and ActivityController
  // fill them while the game runs.
  ENGINE_FIELDS(localId, dataName, focusSettings, exclusions,
                activityControllerPrefabPathInResources);
}
ENGINE_TYPE(NBasicActivityData) {
  type.Base<NActivityData>();
}
ENGINE_TYPE(NCharacterActivityData) {
  type.Base<NActivityData>();
  ENGINE_FIELDS(flowchartId, characters);
}
ENGINE_TYPE(NActorActivityData) {
  type.Base<NActivityData>();
}
ENGINE_TYPE(NBackgroundPointData) {
  ENGINE_FIELDS(instanceId, name, localPosition, rotation, scale);
}
ENGINE_TYPE(NBackgroundActivityData) {
  type.Base<NActorActivityData>();
  ENGINE_FIELDS(pointsData);
}

}  // namespace narrative
