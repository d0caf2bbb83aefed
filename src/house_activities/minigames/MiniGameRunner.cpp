/*
 * Drives a play from stage to stage. LoadNextStage draws the currency and lets the game build its
 * stage, StartStage starts the clock, and the stage ends by the game's success or by the timer,
 * whichever is first. Winnings are only added up here; GetFinalReward hands over the totals. After
 * the result of the last stage, won or lost, GameCompleted follows.
 */
#include "house_activities/minigames/MiniGameRunner.h"

#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/platform/Rounding.h"
#include "engine/world/Camera.h"
#include "house_activities/minigames/MiniGameData.h"
#include "house_activities/minigames/MiniGameMessages.h"
#include "house_activities/minigames/MiniGameRewardText.h"
#include "inn/economy/EconomyManager.h"
#include "toolkit/core/PoolManager.h"

namespace house_activities {
namespace {

constexpr float kHardCurrencyChance = 0.1f;
constexpr float kRewardTextSeconds = 0.7f;

}  // namespace

using inn::CurrencyType;

ENGINE_TYPE_AS(MiniGameRunner::MiniGameCameraSettings, MiniGameCameraSettingsType) {
  ENGINE_FIELDS(Position, Size);
}

ENGINE_TYPE(MiniGameRunner) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(StageFailed, StageCompleted, GameLoaded, StageLoaded, StageStarted, TargetAchieved,
                PointsObtained, GameCompleted, _rewardText, _rewardOffset, _cameraSettings);
}

engine::Routine MiniGameRunner::Initialize(MiniGameData* game, engine::Camera* camera) {
  _camera = camera;
  _camera->Owner()->SetPosition(_cameraSettings.Position);
  _camera->SetOrthographicSize(_cameraSettings.Size);
  _camera->Owner()->SetActive(true);
  _miniGameData = game;
  GameCompleted.Add(game, &MiniGameData::OnCompleted);
  // Gives StageCurrency a value even before the first LoadNextStage.
  CalculateStageReward();
  co_await engine::NextFrame();
}

void MiniGameRunner::OnGameLoaded() {
  toolkit::EventBus::Instance().PublishEvent(this, MiniGameLoaded{.GameRunner = this});
  GameLoaded.Invoke();
}

// StartStage counts up first, so with 10 stages this is already false while the tenth is played.
bool MiniGameRunner::HasNextStage() const {
  return _currentStage < _miniGameData->MaxStages();
}

// One stage in ten pays hard currency while the limit isn't reached: with a limit of 3 and 2
// collected, one more can come. The 0 for soft currency is a placeholder that TipsReward fills in.
void MiniGameRunner::CalculateStageReward() {
  bool hard = engine::Random::Value() < kHardCurrencyChance &&
              _collectedHardCurrency < _miniGameData->HardCurrencyLimit();
  _stageReward =
      hard ? Payout(CurrencyType::HardCurrency, 1) : Payout(CurrencyType::SoftCurrency, 0);
}

// At 120 tips a minute, half a minute and a multiplier of 1 give 60. Halves go to the even number,
// so 2.5 pays 2.
MiniGameRunner::Payout MiniGameRunner::TipsReward(double minutes) const {
  Payout reward = _stageReward;
  if (reward.CurrencyType == CurrencyType::SoftCurrency) {
    reward.Amount = engine::RoundHalfEven(inn::EconomyManager::TipsPerMinute() * minutes *
                                          _miniGameData->SoftCurrencyMultiplier());
  }
  return reward;
}

// Rounded up to the next tenth: with 0.25 of the time gone, 0.75 becomes 0.8. Any time left pays
// at least 0.1.
double MiniGameRunner::TimeFactor() const {
  return std::ceil((1 - _normalizedElapsed) * 10) / 10;
}

void MiniGameRunner::StartStage() {
  ++_currentStage;
  StageCountChanged.Invoke(_currentStage, _miniGameData->MaxStages());
  _elapsed = _normalizedElapsed = 0;
  // Must be set before the timer starts, because EndStage ignores results while no stage is
  // running.
  _isStageRunning = true;
  StartRoutine(RunStageTimer());
  StageStarted.Invoke();
}

engine::Routine MiniGameRunner::RunStageTimer() {
  // The curve counts from 0, so the first stage reads its value at 0. A limit of zero or less
  // skips the loop, and with it the division, and the stage fails at once.
  float limit = _miniGameData->StageDuration().Evaluate(static_cast<float>(_currentStage - 1)) +
                _aditionalDuration;
  while (_elapsed < limit) {
    co_await engine::NextFrame();
    _elapsed += engine::Time::UnscaledDelta();
    _normalizedElapsed = _elapsed / limit;
    StageTimeUpdated.Invoke(_normalizedElapsed);
  }
  OnStageFailed();
}

void MiniGameRunner::EndStage(engine::BoundEvent<>& result) {
  if (!_isStageRunning) return;
  // Cleared before the listeners run, so a second result that one of them causes is dropped. The
  // routines stop first too, which ends the timer after a win and spares any routine a listener
  // starts.
  _isStageRunning = false;
  StopAllRoutines();
  result.Invoke();
  if (!HasNextStage()) GameCompleted.Invoke();
}

engine::Routine MiniGameRunner::LoadNextStage() {
  if (!HasNextStage()) co_return;
  // Drawn before the game builds its stage, so that the layout can depend on StageCurrency.
  CalculateStageReward();
  co_await OnNextStageLoad();
  StageLoaded.Invoke();
}

// Setting the count back to 0 for a new stage stays silent, and a jump by two is announced once.
void MiniGameRunner::SetAchieved(int achieved) {
  bool rises = achieved > _achieved;
  _achieved = achieved;
  if (rises) TargetAchieved.Invoke();
}

void MiniGameRunner::OnPointsObtained(const Payout& payout, bool showAmount,
                                      engine::Vec2 position) {
  if (payout.CurrencyType == CurrencyType::HardCurrency) {
    _collectedHardCurrency += payout.Amount;
    PointsCountChanged.Invoke(payout.CurrencyType, _collectedHardCurrency);
  } else if (payout.CurrencyType == CurrencyType::SoftCurrency) {
    _collectedSoftCurrency += payout.Amount;
    PointsCountChanged.Invoke(payout.CurrencyType, _collectedSoftCurrency);
  }
  if (showAmount && _rewardText) {
    toolkit::PoolManager::Instance()->SpawnTemporalObject(
        position + _rewardOffset, _rewardText->Name(), _rewardText, kRewardTextSeconds,
        [payout](engine::SceneObject* text) {
          text->Get<MiniGameRewardText>()->SetReward(payout);
        });
  }
  PointsObtained.Invoke(payout);
}

// Currencies without winnings are left out, so a play that won nothing gives a reward without
// payouts.
inn::RewardData MiniGameRunner::GetFinalReward() const {
  inn::RewardData reward;
  if (_collectedSoftCurrency > 0) {
    reward.Payouts().emplace_back(CurrencyType::SoftCurrency, _collectedSoftCurrency);
  }
  if (_collectedHardCurrency > 0) {
    reward.Payouts().emplace_back(CurrencyType::HardCurrency, _collectedHardCurrency);
  }
  return reward;
}

}  // namespace house_activities
