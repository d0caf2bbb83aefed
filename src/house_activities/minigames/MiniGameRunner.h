#pragma once

#include "engine/core/BoundEvent.h"
#include "engine/core/Component.h"
#include "engine/core/Math.h"
#include "inn/economy/RewardData.h"
#include "toolkit/core/EventBus.h"

namespace engine {
class Camera;
}

namespace house_activities {

class MiniGameData;

// The course of a play: stages against the clock, and what they pay. Each game derives from it and
// stands on the root of its scene's template.
class MiniGameRunner : public engine::Component, public toolkit::IEventPublisher {
 public:
  using Payout = inn::RewardData::RewardPayout;
  struct MiniGameCameraSettings {
    engine::Vec3 Position;
    float Size = 5;
  };

  engine::BoundEvent<> StageFailed, StageCompleted, GameLoaded, StageLoaded, StageStarted,
      TargetAchieved;
  engine::BoundEvent<Payout> PointsObtained;
  engine::Event<inn::CurrencyType, double> PointsCountChanged;  // with the new total
  engine::BoundEvent<> GameCompleted;
  engine::Event<int, int> StageCountChanged;   // stage, of how many
  engine::Event<int, int> TargetCountChanged;  // reached, of how many
  engine::Event<float> StageTimeUpdated;       // the share of the stage's time that has passed

  virtual engine::Routine Initialize(MiniGameData* game, engine::Camera* camera);
  virtual void StartStage();
  engine::Routine LoadNextStage();
  virtual void Stop() { StopAllRoutines(); }
  // All that was won so far.
  inn::RewardData GetFinalReward() const;
  // What the stage pays if it is won now.
  virtual Payout GetStageReward() = 0;

  engine::Camera* Camera() const { return _camera; }
  MiniGameData* Data() const { return _miniGameData; }
  int Target() const { return _target; }
  int Achieved() const { return _achieved; }
  bool HasNextStage() const;
  bool IsStageRunning() const { return _isStageRunning; }
  // The share of the stage's time that has passed.
  float NormalizedElapsed() const { return _normalizedElapsed; }
  // Known before the stage begins.
  inn::CurrencyType StageCurrency() const { return _stageReward.CurrencyType; }

 protected:
  ENGINE_DESCRIBED(MiniGameRunner);
  virtual engine::Routine OnNextStageLoad() = 0;
  virtual void OnGameLoaded();
  // A stage has one result: the first.
  virtual void OnStageCompleted() { EndStage(StageCompleted); }
  virtual void OnStageFailed() { EndStage(StageFailed); }
  virtual void OnPointsObtained(const Payout& payout, bool showAmount, engine::Vec2 position);
  virtual void CalculateStageReward();

  void SetAchieved(int achieved);
  void UpdateTargetCountChanged(int achieved, int target) {
    TargetCountChanged.Invoke(achieved, target);
  }
  // Minutes of tips; a reward in gems stays as it is.
  Payout TipsReward(double minutes) const;
  // For games that pay for speed: the share of time left, in tenths.
  double TimeFactor() const;

  int _target = 0;
  float _aditionalDuration = 0;
  Payout _stageReward;

 private:
  engine::Routine RunStageTimer();
  void EndStage(engine::BoundEvent<>& result);

  engine::Ref<engine::Camera> _camera;
  engine::Ref<engine::SceneObject> _rewardText;
  engine::Vec2 _rewardOffset;
  MiniGameCameraSettings _cameraSettings;
  engine::Ref<MiniGameData> _miniGameData;
  int _achieved = 0;
  float _elapsed = 0, _normalizedElapsed = 0;
  double _collectedSoftCurrency = 0, _collectedHardCurrency = 0;
  int _currentStage = 0;
  bool _isStageRunning = false;
};

}  // namespace house_activities
