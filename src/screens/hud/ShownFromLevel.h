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
  void Refresh();

  int _level = 1;               // as the player reads it
  bool _duringPlay = true;      // otherwise only from the next start of the game on
  bool _alsoElsewhere = false;  // whatever the level, while the player is in another zone
  bool _isReached = false;
  std::optional<bool> _isShown;
  std::vector<engine::Ref<engine::SceneObject>> _targets;
};

}  // namespace screens
