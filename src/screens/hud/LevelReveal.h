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
  // Once, as soon as the start has counted it.
  void OnReputationChanged(double);
  void OnLevelUpdated(inn::ProgressionData&) { Check(); }
  void Check();

  int _level = 1;  // from 0
  bool _duringPlay = true;  // otherwise only at the next start of the game
  std::vector<engine::Ref<engine::SceneObject>> _objects;  // authored inactive
};

}  // namespace screens
