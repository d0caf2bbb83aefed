#pragma once

#include "engine/core/SceneObject.h"
#include "inn/economy/ProgressionData.h"

namespace screens {

// Shows objects once the inn has reached a level, so that a new player isn't buried in buttons.
class LevelReveal : public engine::Component {
 public:
  void OnStart() override;

 private:
  ENGINE_DESCRIBED(LevelReveal);
  void OnReputationChanged(double) { Check(); }
  void OnLevelUpdated(inn::ProgressionData&) { Check(); }
  void Check();

  int _level = 1;  // from 0
  std::vector<engine::Ref<engine::SceneObject>> _objects;  // authored inactive
};

}  // namespace screens
