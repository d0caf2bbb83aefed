/*
 * Finds scenes and activities by id or by name in one loaded asset. The lookups all start from
 * Scenes(), which is empty when there is no database, so they need no check of their own. Where
 * ids or names repeat, the first in the order of the lists is found.
 */
#include "narrative/scenes/NActivityDatabase.h"

#include <algorithm>

namespace narrative {

namespace {

template <class List, class Matches>
auto FindIn(const List& list, Matches matches) -> decltype(list.front().Get()) {
  auto found = std::ranges::find_if(list, matches);
  return found == list.end() ? nullptr : found->Get();
}

}  // namespace

NActivityDatabase* NActivityDatabase::Instance() {
  return engine::Assets::Load<NActivityDatabase>(DataPathInResourcesFolder);
}

const std::vector<engine::Ref<NSceneData>>& NActivityDatabase::Scenes() {
  // Static, because the caller gets a reference that must outlive the call.
  static const std::vector<engine::Ref<NSceneData>> kNone;
  NActivityDatabase* database = Instance();
  return database ? database->scenes.Assets() : kNone;
}

NSceneData* NActivityDatabase::GetSceneById(int id) {
  return FindIn(Scenes(), [&](const NSceneData* scene) { return scene->Id() == id; });
}

NSceneData* NActivityDatabase::GetSceneByName(const std::string& name) {
  return FindIn(Scenes(), [&](const NSceneData* scene) { return scene->DataName() == name; });
}

NActivityData* NActivityDatabase::GetActivityById(int id) {
  // Id 1003 leads to scene 1, whose activities are then compared by their full id. Negative ids
  // are refused first, since -5 / 1000 is 0 and would search scene 0.
  NSceneData* scene = id < 0 ? nullptr : GetSceneById(id / NActivityData::kActivitiesOfScene);
  if (!scene) return nullptr;
  return FindIn(scene->Activities(),
                [&](const NActivityData* activity) { return activity->Id() == id; });
}

// Gathers the activities of all scenes at each call, so it costs more than the way by id.
NActivityData* NActivityDatabase::GetActivityByName(const std::string& name) {
  for (NActivityData* activity : GetAllActivities()) {
    if (activity->DataName() == name) return activity;
  }
  return nullptr;
}

std::vector<NActivityData*> NActivityDatabase::GetAllActivities() {
  std::vector<NActivityData*> all;
  for (const NSceneData* scene : Scenes()) {
    all.insert(all.end(), scene->Activities().begin(), scene->Activities().end());
  }
  return all;
}

ENGINE_TYPE(SceneAssets) {
  SceneAssets::Describe(type, "SceneAssets");
}
ENGINE_TYPE(NActivityDatabase) {
  type.Base<engine::DataAsset>();
  ENGINE_FIELDS(scenes);
}

}  // namespace narrative
