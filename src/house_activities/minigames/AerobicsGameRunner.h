#pragma once

#include <vector>

#include "house_activities/minigames/MiniGameRunner.h"

namespace house_activities {

// Tap in time: marks lie on the time bar, and each wants a tap as the time passes over it. Places
// are shares of the stage's time.
class AerobicsGameRunner : public MiniGameRunner {
 public:
  // The time has come to, or gone from, the next mark; a mark was hit.
  engine::BoundEvent<> TargetHovered, TargetReleased, Accerted;

  engine::Routine Initialize(MiniGameData* game, engine::Camera* camera) override;
  Payout GetStageReward() override { return TipsReward(1); }
  // A tap at any other moment ends the stage.
  void OnTapReceived();

  const std::vector<float>& Targets() const { return _targets; }
  // Where the reward shows.
  void SetCurrentTargetTransform(engine::SceneObject* place) { _currentTargetTransform = place; }

 protected:
  engine::Routine OnNextStageLoad() override;

 private:
  ENGINE_DESCRIBED(AerobicsGameRunner);
  void CalculateTarget();
  void OnStageTimeUpdated(float elapsed);
  float NextTarget() const { return _targets[static_cast<size_t>(Achieved())]; }
  bool IsNow(float elapsed) const;

  int _minTargets = 3;
  int _maxTargets = 5;
  float _offset = 0.1f;                 // free at both ends
  float _spaceSize = 0.05f;             // free between two marks
  float _errorThreshold = 0.12338638f;  // the width in which a tap counts
  std::vector<float> _targets;
  engine::Ref<engine::SceneObject> _currentTargetTransform;
};

}  // namespace house_activities
