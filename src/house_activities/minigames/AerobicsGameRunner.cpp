/*
 * Runs a stage in which the player taps as the time passes over randomly placed marks.
 * CalculateTarget lays out the marks, and Achieved serves as the index of the next one. Time
 * updates signal when a tap is due and fail the stage once a mark is missed, while taps either
 * move on to the next mark or fail the stage.
 */
#include "house_activities/minigames/AerobicsGameRunner.h"

#include "engine/core/Random.h"

namespace house_activities {

ENGINE_TYPE(AerobicsGameRunner) {
  type.Base<MiniGameRunner>();
  ENGINE_FIELDS(TargetHovered, TargetReleased, Accerted, _minTargets, _maxTargets, _offset,
                _spaceSize, _errorThreshold, _currentTargetTransform);
  ENGINE_METHODS(OnTapReceived);
}

engine::Routine AerobicsGameRunner::Initialize(MiniGameData* game, engine::Camera* camera) {
  co_await MiniGameRunner::Initialize(game, camera);
  StageTimeUpdated.Add(this, &AerobicsGameRunner::OnStageTimeUpdated);
  // The marks have to exist before the game is reported as loaded.
  CalculateTarget();
  OnGameLoaded();
}

engine::Routine AerobicsGameRunner::OnNextStageLoad() {
  TargetReleased.Invoke();
  CalculateTarget();
  co_await engine::NextFrame();
}

void AerobicsGameRunner::CalculateTarget() {
  SetAchieved(0);
  _targets.clear();
  _target = engine::Random::Range(_minTargets, _maxTargets + 1);
  if (_target > 0) {
    float count = static_cast<float>(_target);
    // What is left after the free ends and gaps is shared out evenly. With three marks, an offset
    // of 0.1 and gaps of 0.05, a slot is (1 - 0.3) / 3, about 0.233, so the first mark falls
    // between 0.1 and 0.333 and the second between 0.383 and 0.617.
    float slot = (1 - (2 * _offset + _spaceSize * (count - 1))) / count;
    for (int i = 0; i < _target; ++i) {
      _targets.push_back(engine::Random::Range(0.0f, slot) + _offset +
                         (slot + _spaceSize) * static_cast<float>(i));
    }
  }
  // Comes after the marks are filled in, as a listener may read Targets at once.
  UpdateTargetCountChanged(0, _target);
}

bool AerobicsGameRunner::IsNow(float elapsed) const {
  float half = _errorThreshold / 2;
  return elapsed >= NextTarget() - half && elapsed <= NextTarget() + half;
}

void AerobicsGameRunner::OnStageTimeUpdated(float elapsed) {
  // Also guards NextTarget, which has no mark to read once all are hit or when there are none.
  if (Achieved() >= _target) return;
  (IsNow(elapsed) ? TargetHovered : TargetReleased).Invoke();
  // The late edge itself still counts as in time for IsNow, so no moment is both a hit and a miss.
  if (elapsed > NextTarget() + _errorThreshold / 2) {
    TargetReleased.Invoke();
    OnStageFailed();
  }
}

void AerobicsGameRunner::OnTapReceived() {
  if (!IsStageRunning() || Achieved() >= _target) return;
  TargetReleased.Invoke();
  if (!IsNow(NormalizedElapsed())) return OnStageFailed();
  Accerted.Invoke();
  SetAchieved(Achieved() + 1);
  UpdateTargetCountChanged(Achieved(), _target);
  if (Achieved() < _target) return;
  OnPointsObtained(
      GetStageReward(), true,
      _currentTargetTransform ? _currentTargetTransform->Position().XY() : engine::Vec2{});
  OnStageCompleted();
}

}  // namespace house_activities
