/*
 * Decides whether a scene is unlocked, finds its activities by name, and reads scene ids out of
 * names. TakeIn is registered as the step after loading and builds the name index that
 * FindActivity relies on.
 */
#include "narrative/scenes/NSceneData.h"

#include <algorithm>

#include "narrative/scenes/NSceneController.h"

namespace narrative {

// The lock overrules everything else; empty lists of requirements count as met.
bool NSceneExclusions::IsUnlocked() const {
  return !locked && std::ranges::all_of(requiredItems, &NActivityInventoryItem::IsOwned) &&
         std::ranges::all_of(requiredSMVariables, &NActivitySMVariable::Validate) &&
         IsUnlockedByOptionalVariables();
}

bool NSceneExclusions::IsUnlockedByOptionalVariables() const {
  // One valid variable is enough. The test for empty is needed because any_of is false on an empty
  // list.
  return optionalSMVariables.empty() ||
         std::ranges::any_of(optionalSMVariables, &NActivitySMVariable::Validate);
}

// Rules name other activities, so all must be known first.
void NSceneData::TakeIn() {
  _byName.clear();
  for (NActivityData* activity : Activities()) {
    activity->Join(*this);
    // When two activities share a name, emplace keeps the first.
    _byName.emplace(activity->Name(), activity);
  }
  for (NActivityData* activity : Activities()) activity->Exclusions().Find(*this);
}

NActivityData* NSceneData::FindActivity(const std::string& name) const {
  auto found = _byName.find(name);
  return found == _byName.end() ? nullptr : found->second.Get();
}

bool NSceneData::Lists(const std::string& name) const {
  // The slash makes the whole file name count: "Bar" matches "x/Bar" but not "x/FooBar".
  return std::ranges::any_of(activities.Paths(),
                             [&](const std::string& path) { return path.ends_with("/" + name); });
}

int NSceneData::GetIdFromSceneName(const std::string& sceneName) {
  size_t end = sceneName.find_first_not_of("0123456789");
  // "12_Beach" gives end 2 and id 12; "_Beach" stops at 0, and "12" has no end, so both give -1.
  if (end == 0 || end == std::string::npos || sceneName[end] != '_') return -1;
  auto id = engine::ParseInt(sceneName.substr(0, end));
  if (!id) engine::Log::Error("Cannot parse the id of this scene, check naming.");
  return id.value_or(-1);
}

ENGINE_ENUM(RegionType, Shore, Village, Hills);
ENGINE_TYPE(ActivityAssets) {
  ActivityAssets::Describe(type, "ActivityAssets");
}
ENGINE_TYPE(NSceneExclusions) {
  ENGINE_FIELDS(vipCharacters, requiredItems, requiredSMVariables, optionalSMVariables, locked);
}
ENGINE_TYPE(NSceneData) {
  type.Base<engine::DataAsset>();
  ENGINE_FIELDS(id, dataName, runtimeData, ownerRegion, exclusions, sceneObjects, cameraSettings,
                sceneController, sceneRootObjects, activities);
  type.Loaded<&NSceneData::TakeIn>();
}
ENGINE_TYPE(NBasicSceneData) {
  type.Base<NSceneData>();
}

}  // namespace narrative
