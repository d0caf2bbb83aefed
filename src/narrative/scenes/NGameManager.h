#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/BoundEvent.h"
#include "engine/core/Component.h"
#include "narrative/dialogue/NStageController.h"
#include "narrative/scenes/NSceneController.h"

namespace narrative {

class INarrativeScenes;

// Starts the narrative scenes, and answers what dialogues ask of them.
class NGameManager : public engine::Component {
 public:
  // A narrative scene took the place of the inn, or the inn is back.
  engine::BoundEvent<> SceneEntered, SceneLeft;

  NGameManager();
  ~NGameManager() override;
  // None when the engine's scene has none.
  static NGameManager* Instance();
  static NStageController* StageController();

  virtual void LoadSceneByID(int id);
  // Draws the scene anew once its hour is over. Asked by itself while the player is there and talks
  // to nobody.
  bool CheckForSceneReload();
  // Characters by name: a scene begins with the first of them who is there.
  const std::vector<std::string>& FocusPriority() const { return _focusPriority; }

  void OnCreate() override;
  void OnFrame() override;

 private:
  ENGINE_DESCRIBED(NGameManager);
  void OnSceneLoaded(NSceneController*, const ActivityIds&);
  void OnSceneLeft();

  engine::Ref<NStageController> stageController;
  std::vector<std::string> _focusPriority;
  std::unique_ptr<INarrativeScenes> _answers;
  bool _isInScene = false;
  double _nextReloadCheck = 0;
};

}  // namespace narrative
