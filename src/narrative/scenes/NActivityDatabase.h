#pragma once

#include <string>
#include <vector>

#include "narrative/scenes/NSceneData.h"

namespace narrative {

using SceneAssets = AssetList<NSceneData>;

// All narrative scenes, in assets/data/ActivityDatabase. Loads itself on first use. Lookups give
// none for what does not exist.
class NActivityDatabase final : public engine::DataAsset {
 public:
  static constexpr const char* DataPathInResourcesFolder = "ActivityDatabase/ActivityDatabase";

  static NActivityDatabase* Instance();
  // Empty without a database.
  static const std::vector<engine::Ref<NSceneData>>& Scenes();
  static int SceneCount() { return static_cast<int>(Scenes().size()); }

  static NSceneData* GetSceneById(int id);
  static NSceneData* GetSceneByName(const std::string& name);
  static NActivityData* GetActivityById(int id);
  static NActivityData* GetActivityByName(const std::string& name);
  static std::vector<NActivityData*> GetAllActivities();

 private:
  ENGINE_DESCRIBED(NActivityDatabase);
  SceneAssets scenes;
};

}  // namespace narrative
