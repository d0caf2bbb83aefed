/*
 * Keeps one scene's saved state as a local copy of a single save variable that is addressed by the
 * scene's guid. Getters and setters both reach the copy through Data(), which loads it anew once
 * the save epoch has moved on. A setter then changes the copy and calls Write(), which hands the
 * whole struct back to the save manager. So Data() has to come before Write() in each change.
 */
#include "narrative/scenes/NSceneRuntimeData.h"

#include <algorithm>

#include "framework/save/SaveManager.h"
#include "narrative/scenes/NActivitiesAppearDates.h"
#include "narrative/scenes/SaveEpoch.h"

namespace narrative {

using framework::SaveManager;

namespace {

// Takes `first` by value, so the caller's list stays as it is. [3] joined with [1, 2] gives [3, 1,
// 2]; duplicates are kept.
ActivityIds Joined(ActivityIds first, const ActivityIds& second) {
  first.insert(first.end(), second.begin(), second.end());
  return first;
}

// Each entry of `removed` takes out the first match only: [4, 7, 4] without [4] is [7, 4]. An id
// that isn't there is skipped.
ActivityIds Without(ActivityIds ids, const ActivityIds& removed) {
  for (int id : removed) {
    if (auto found = std::ranges::find(ids, id); found != ids.end()) ids.erase(found);
  }
  return ids;
}

}  // namespace

NSceneRuntimeData::SavedData& NSceneRuntimeData::Data() const {
  // `_epoch` starts at 0 and the epoch counts from 1, so the first access loads too. Both members
  // are mutable because const getters come through here.
  if (_epoch != SaveEpoch()) {
    _epoch = SaveEpoch();
    auto id = framework::Guid::Parse(guid).value_or(framework::Guid());
    _data = SaveManager::GetPersistentVariable<SavedData>(id);
  }
  return _data;
}

void NSceneRuntimeData::Write() {
  // The same fallback as in Data(): a guid that can't be parsed must lead to the same variable for
  // reading and writing. The epoch isn't checked here, so a copy not refreshed by Data() would
  // overwrite a newer save.
  auto id = framework::Guid::Parse(guid).value_or(framework::Guid());
  SaveManager::SetPersistentVariable(id, _data);
}

void NSceneRuntimeData::SetOverwrittenActivities(ActivityIds ids) {
  Data().overwrittenActivities = std::move(ids);
  Write();
}
void NSceneRuntimeData::InsertOverwrittenActivities(const ActivityIds& ids) {
  // The new ids are the first argument, which puts them in front. An empty list causes no write.
  if (!ids.empty()) SetOverwrittenActivities(Joined(ids, OverwrittenActivities()));
}
void NSceneRuntimeData::RemoveOverwrittenActivities(const ActivityIds& ids) {
  SetOverwrittenActivities(Without(OverwrittenActivities(), ids));
}

void NSceneRuntimeData::SetOverwrittenActivitiesWithoutRandom(ActivityIds ids) {
  Data().overwrittenActivitiesWithoutRandom = std::move(ids);
  Write();
}

void NSceneRuntimeData::SetPriorityActivities(ActivityIds ids) {
  Data().priorityActivities = std::move(ids);
  Write();
}
void NSceneRuntimeData::InsertPriorityActivities(const ActivityIds& ids) {
  if (!ids.empty()) SetPriorityActivities(Joined(ids, PriorityActivities()));
}
void NSceneRuntimeData::RemovePriorityActivities(const ActivityIds& ids) {
  SetPriorityActivities(Without(PriorityActivities(), ids));
}

void NSceneRuntimeData::ClearActivitiesData() {
  SavedData& data = Data();
  data.overwrittenActivities.clear();
  data.overwrittenActivitiesWithoutRandom.clear();
  data.priorityActivities.clear();
  Write();
}

void NSceneRuntimeData::SetSeedStepSinceLastLoad(int step) {
  Data().seedStepSinceLastLoad = step;
  Write();
}

void NSceneRuntimeData::AddUsedItem(int item) {
  Data().usedItems.push_back(item);
  Write();
}

void NSceneRuntimeData::ResetData(bool forceReset) {
  // Begins with default values, so used items, the seed step and both overwritten lists are gone
  // after either kind of reset.
  SavedData reset;
  if (!forceReset) {
    // Copied out before the assignment below replaces the data. Of the old priorities, those stay
    // whose appearance date counts as recently changed.
    reset.priorityActivities = PriorityActivities();
    std::erase_if(reset.priorityActivities, [](int activity) {
      return !NActivitiesAppearDates::GetRecentlyChangedState(activity);
    });
  }
  Data() = std::move(reset);
  Write();
}

ENGINE_TYPE_AS(NSceneRuntimeData::SavedData, NSceneSavedData) {
  using Data = NSceneRuntimeData::SavedData;
  type.Field("overwrittenActivities", &Data::overwrittenActivities);
  type.Field("overwrittenActivitiesWithoutRandom", &Data::overwrittenActivitiesWithoutRandom);
  type.Field("priorityActivities", &Data::priorityActivities);
  type.Field("seedStepSinceLastLoad", &Data::seedStepSinceLastLoad);
  type.Field("usedItems", &Data::usedItems);
}
ENGINE_TYPE(NSceneRuntimeData) {
  ENGINE_FIELDS(guid);
}

}  // namespace narrative
