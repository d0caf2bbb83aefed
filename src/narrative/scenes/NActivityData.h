#pragma once

#include <string>
#include <vector>

#include "engine/core/Asset.h"
#include "narrative/dialogue/TovraCharacter.h"
#include "narrative/scenes/NActivityUtility.h"
#include "narrative/scenes/NNarrativeActivityExclusions.h"
#include "toolkit/camera/CameraSettings.h"

namespace narrative {

class NActivityController;
class NActorActivityController;

// One thing that a narrative scene can show. assets/data/ActivityDatabase/README.md tells how to
// author one.
class NActivityData : public engine::DataAsset {
 public:
  static constexpr int kActivitiesOfScene = 1000;

  // The scene's id times 1000 plus the own number.
  int Id() const { return id; }
  int LocalId() const { return localId; }
  const std::string& DataName() const { return dataName.empty() ? Name() : dataName; }
  // "(1003) Finn".
  std::string FullDataName() const;
  NActivityType Type() const;
  NSceneData* Scene() const { return scene; }
  const toolkit::FocusSettings& FocusSettings() const { return focusSettings; }
  const NNarrativeActivityExclusions& Exclusions() const { return exclusions; }
  NNarrativeActivityExclusions& Exclusions() { return exclusions; }
  // The template that shows it; none, with a line in the log, when that can't be loaded.
  NActivityController* ActivityController() const;

  // The scene makes itself known to what it lists.
  void Join(NSceneData& owner);

 protected:
  NActivityData() = default;

 private:
  ENGINE_DESCRIBED(NActivityData);
  int id = 0;
  int localId = 0;
  std::string dataName;
  engine::Ref<NSceneData> scene;
  toolkit::FocusSettings focusSettings;
  NNarrativeActivityExclusions exclusions;
  std::string activityControllerPrefabPathInResources;
  mutable engine::Ref<NActivityController> runtimeCachedActivityController;
};

class NBasicActivityData final : public NActivityData {};

// Somebody to talk to.
class NCharacterActivityData final : public NActivityData {
 public:
  // The play that a tap begins, of assets/templates/FlowkitFlowcharts.
  const std::string& FlowchartId() const { return flowchartId; }

  const std::vector<engine::Ref<TovraCharacter>>& Characters() const { return characters; }
  bool HasCharacters() const { return !characters.empty(); }
  bool HasCharacter(const TovraCharacter* character) const;
  bool HasAnyCharacter(const std::vector<engine::Ref<TovraCharacter>>& wanted) const;
  bool HasTovraCharacter(const std::string& name) const;
  bool HasAnyTovraCharacter(const std::vector<std::string>& names) const;
  // May stand in for its character when the scene can't do without: nothing hangs on it.
  bool CanBeBackupCharacter() const;

 private:
  ENGINE_DESCRIBED(NCharacterActivityData);
  std::string flowchartId;
  std::vector<engine::Ref<TovraCharacter>> characters;
};

// Somebody who steps on the stage when a play calls.
class NActorActivityData : public NActivityData {
 public:
  NActorActivityController* ActorActivityController() const;
};

struct NBackgroundPointData {
  // A GUID; a new one when none is authored.
  std::string instanceId;
  std::string name;
  engine::Vec3 localPosition;
  engine::Quat rotation;
  engine::Vec3 scale{1, 1, 1};

  framework::Guid InstanceId();
};

class NBackgroundActivityData final : public NActorActivityData {
 public:
  // The first of that id, or none.
  NBackgroundPointData* GetPointDataByGuid(const framework::Guid& id);

 private:
  ENGINE_DESCRIBED(NBackgroundActivityData);
  std::vector<NBackgroundPointData> pointsData;
};

}  // namespace narrative
