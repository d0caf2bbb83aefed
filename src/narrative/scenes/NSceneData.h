#pragma once

#include <string>
#include <vector>

#include "narrative/scenes/AssetList.h"
#include "narrative/scenes/NActivityData.h"
#include "narrative/scenes/NSceneRuntimeData.h"

namespace narrative {

class NSceneController;
class NSceneObject;
class NSceneRootObject;

enum class RegionType { Shore, Village, Hills };

// Who the scene can't do without, and when the player may see it.
class NSceneExclusions {
 public:
  bool IsUnlocked() const;
  bool IsUnlockedByOptionalVariables() const;
  const std::vector<engine::Ref<TovraCharacter>>& VipCharacters() const { return vipCharacters; }

 private:
  ENGINE_DESCRIBED(NSceneExclusions);
  std::vector<engine::Ref<TovraCharacter>> vipCharacters;
  std::vector<NActivityInventoryItem> requiredItems;
  std::vector<NActivitySMVariable> requiredSMVariables;
  std::vector<NActivitySMVariable> optionalSMVariables;
  bool locked = false;
};

using ActivityAssets = AssetList<NActivityData>;

// A narrative scene: what can be in it, and the templates that it is built of. It stands where its
// controller's template stands.
class NSceneData : public engine::DataAsset {
 public:
  int Id() const { return id; }
  // With three digits at least.
  std::string IdString() const { return engine::Format("{0:000}", id); }
  const std::string& DataName() const { return dataName.empty() ? Name() : dataName; }
  NSceneRuntimeData& RuntimeData() { return runtimeData; }
  RegionType OwnerRegion() const { return ownerRegion; }
  const NSceneExclusions& Exclusions() const { return exclusions; }
  const std::vector<engine::Ref<NSceneObject>>& SceneObjects() const { return sceneObjects; }
  const std::vector<engine::Ref<NSceneRootObject>>& SceneRootObjects() const {
    return sceneRootObjects;
  }
  NSceneController* SceneController() const { return sceneController; }
  const toolkit::CameraSettings& CameraSettings() const { return cameraSettings; }

  // In authored order.
  const std::vector<engine::Ref<NActivityData>>& Activities() const { return activities.Assets(); }
  int ActivityCount() const { return static_cast<int>(Activities().size()); }
  // Those of exactly that class.
  template <class T>
  std::vector<T*> FindActivitiesOfSystemType() const {
    std::vector<T*> found;
    for (NActivityData* activity : Activities()) {
      if (typeid(*activity) == typeid(T)) found.push_back(static_cast<T*>(activity));
    }
    return found;
  }
  // By the name of its asset; none when there is none.
  NActivityData* FindActivity(const std::string& name) const;
  // Also one that can't be read.
  bool Lists(const std::string& name) const;

  // The leading digits of "12_Beach"; -1 for any other name.
  static int GetIdFromSceneName(const std::string& sceneName);

 protected:
  NSceneData() = default;

 private:
  ENGINE_DESCRIBED(NSceneData);
  void TakeIn();

  int id = 0;
  std::string dataName;
  NSceneRuntimeData runtimeData;
  RegionType ownerRegion = RegionType::Shore;
  NSceneExclusions exclusions;
  std::vector<engine::Ref<NSceneObject>> sceneObjects;
  toolkit::CameraSettings cameraSettings;
  engine::Ref<NSceneController> sceneController;
  std::vector<engine::Ref<NSceneRootObject>> sceneRootObjects;
  ActivityAssets activities;
  std::unordered_map<std::string, engine::Ref<NActivityData>> _byName;
};

class NBasicSceneData final : public NSceneData {};

}  // namespace narrative
