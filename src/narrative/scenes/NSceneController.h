#pragma once

#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "narrative/scenes/NActivityController.h"
#include "narrative/scenes/NSceneData.h"

namespace narrative {

class NSceneController;

// Something that is there as long as its scene.
class NSceneRootObject : public engine::Component {
 public:
  NSceneData* SceneData() const { return sceneData; }
  // For the scene's own buttons: back to the inn.
  void LeaveScene();

 protected:
  ENGINE_DESCRIBED(NSceneRootObject);
  engine::Ref<NSceneData> sceneData;
};

class NGenericSceneRootObject final : public NSceneRootObject {};

// An object of a scene that has a say in what appears there. It listens from its creation until it
// is first disabled.
class NSceneObject : public engine::Component {
 public:
  // May change which activities are forced into the scene.
  virtual void OnSceneLoadStart(ActivityIds& activities) {}
  virtual void OnSceneLoadEnd(NSceneController* controller, const ActivityIds& activities) {}
  virtual bool StopAutomaticDiaries() const { return false; }
  // Nothing appears but what is forced.
  virtual bool OnlyLoadOverwrittenActivities() const { return false; }

  void OnCreate() override;

 private:
  ENGINE_DESCRIBED(NSceneObject);
  void OnSceneLoadStartBase(int scene, ActivityIds& activities) { OnSceneLoadStart(activities); }

  engine::Ref<NSceneData> sceneData;
};

// One narrative scene. The template that the scene's data names loads; the live copy holds all that
// it put on the screen.
class NSceneController final : public NSceneRootObject {
 public:
  struct RuntimeData;  // SceneRuntime.h
  static constexpr const char* ActivitiesRandomBlockKey = "Activities";

  // On the template.
  NSceneController* Load() { return DoLoad({}, false); }
  NSceneController* DoLoad(const ActivityIds& overwritten, bool onlyLoadOverwrittenActivities);
  std::vector<engine::Ref<NSceneObject>> GenerateSceneObjects() const;

  // On the live copy.
  void SetGeneratedSceneObjects(std::vector<engine::Ref<NSceneObject>> objects) {
    _generatedSceneObjects = std::move(objects);
  }
  void GenerateActivities(const std::vector<NActivityData*>& activities);
  // With the copy itself.
  void Unload();
  void UnloadActivities(const std::vector<engine::Ref<NActivityController>>& controllers);
  void UnloadSceneObjects();
  // Brings them in, and takes away what can't stand beside them; behind a fade.
  void LoadActivitiesWithoutReload(const ActivityIds& activities);
  void LoadAcitivitiesWithoutTransition(const ActivityIds& activities);

  // What the camera turns to; stays as it is when there is no such activity.
  NActivityController* FocusedActivity() const { return _focusedActivity; }
  void SetFocusedActivityById(int id);
  // The first of these names that somebody bears.
  void SetFocusedActivityByName(const std::vector<std::string>& characters);

  const std::vector<engine::Ref<NActivityController>>& GeneratedActivityControllers() const {
    return _generatedActivityControllers;
  }
  const std::vector<engine::Ref<NActivityData>>& GeneratedActivities() const {
    return _generatedActivities;
  }
  NActivityController* GetGeneratedActivityControllerById(int id) const;
  NActivityData* GetGeneratedActivityDataById(int id) const;
  NActivityController* GetGeneratedActivityControllerByCharacterName(const std::string& name) const;

 private:
  std::vector<NActivityData*> SelectActivities(const ActivityIds& overwritten, bool only) const;
  std::vector<NActivityData*> ChooseActivities(const ActivityIds& overwritten, bool only) const;
  std::vector<NActivityData*> FindToRemove(const ActivityIds& added);
  void Swap(const std::vector<NActivityData*>& removed, const ActivityIds& added);

  std::vector<engine::Ref<NSceneRootObject>> _generatedRootObjects;
  engine::Ref<engine::SceneObject> _activitiesRoot;
  std::vector<engine::Ref<NActivityData>> _generatedActivities;
  std::vector<engine::Ref<NActivityController>> _generatedActivityControllers;
  std::vector<engine::Ref<NSceneObject>> _generatedSceneObjects;
  engine::Ref<NActivityController> _focusedActivity;
};

}  // namespace narrative
