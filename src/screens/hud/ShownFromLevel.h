#pragma once

#include <optional>
#include <vector>

#include "engine/core/Component.h"

namespace screens {

// Keeps objects away until the inn has reached a level, so that new players find an empty screen.
class ShownFromLevel final : public engine::Component {
 public:
  void OnStart() override;

 private:
  ENGINE_DESCRIBED(ShownFromLevel);
  void OnReputationChanged(double reputation);

  int _level = 1;           // as the player reads it
  bool _duringPlay = true;  // otherwise only from the next start of the game on
  std::optional<bool> _isReached;
  std::vector<engine::Ref<engine::SceneObject>> _targets;
};

}  // namespace screens
