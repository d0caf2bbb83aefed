#pragma once

#include "engine/core/Component.h"

namespace narrative {

// Stands by the way to a narrative scene: what shows it is there once the player may go.
class SceneEntrance final : public engine::Component {
 public:
  void OnEnable() override { StartRoutine(Watch()); }

 private:
  ENGINE_DESCRIBED(SceneEntrance);
  engine::Routine Watch();

  int _scene = 0;
  engine::Ref<engine::SceneObject> _sign;
};

}  // namespace narrative
