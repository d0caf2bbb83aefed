/*
 * A view of the targets that listens to a runner once Initialize has tied it to one.
 */
#pragma once

#include <vector>

#include "engine/core/Component.h"

namespace engine {
class Picture;
class Sprite;
}  // namespace engine

namespace house_activities {

class MiniGameRunner;

// The stage's targets, ticked off one by one.
class MiniGameTargetCounter : public engine::Component {
 public:
  virtual void Initialize(MiniGameRunner* runner);
  // This and OnGameFinished are empty hooks for derived counters.
  virtual void OnGameStarted() {}
  virtual void OnGameFinished() {}
  virtual void OnTargetCountUpdated(int achieved, int target);
  // Reads the runner, so Initialize has to come first.
  void Refresh();

 protected:
  ENGINE_DESCRIBED(MiniGameTargetCounter);
  engine::Ref<MiniGameRunner> _runner;
  // Their number is the most targets that can be shown.
  std::vector<engine::Ref<engine::Picture>> _targets;
  engine::Ref<engine::Sprite> _checkSprite, _uncheckedSprite;
  bool _animateOnSuccess = false;
};

}  // namespace house_activities
