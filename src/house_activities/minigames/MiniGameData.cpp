/*
 * Keeps the state of one mini-game between plays: its cooldown, its running scene and the reward
 * on its way to the player. A reward passes through two slots. SetFinalReward fills the first;
 * SecureReward empties it, pays the single amount, starts the cooldown and fills the second; Pay
 * empties that one and adds what a multiplier brings on top. As each slot is emptied when read, a
 * repeated call finds nothing to pay. The date of the last play is saved, so that Initialize can
 * resume the wait in a later run.
 */
#include "house_activities/minigames/MiniGameData.h"

#include <cmath>
#include <utility>

#include "engine/app/Platform.h"
#include "engine/platform/Log.h"
#include "framework/save/SaveManager.h"
#include "house_activities/minigames/MiniGameMessages.h"
#include "house_activities/minigames/MiniGameRunner.h"
#include "house_activities/minigames/MinigameController.h"
#include "inn/HotelController.h"
#include "inn/economy/AdsControllerBridge.h"
#include "inn/economy/EconomyManager.h"
#include "inn/economy/RewardsManager.h"
#include "online/TNAnalyticsAdapter.h"
#include "services/CCPA.h"

namespace house_activities {

using framework::SaveManager;

ENGINE_TYPE(MiniGameData) {
  type.Base<engine::DataAsset>();
  ENGINE_FIELDS(_id, _lastTimePlayedVar, _description, _miniGameScreen, _drawableData, _nameData,
                _gameTemplate, _cooldownDurationSeconds, _targetZone, _musicTrack, _musicVariant,
                _maxStages, _stageDuration, _hardCurrencyLimit, _softCurrencyMultiplier,
                _rewardedAd, _cooldownAd, _interstitialAd, _rushScreenName, _rushHeaderIcon,
                _rushDescription);
}

static engine::DateTime UtcNow() {
  return engine::Platform::Current().clock->UtcNow();
}

static engine::Preferences& Preferences() {
  return engine::Platform::Current().preferences;
}

// Needs the target zone to be set, and has to come before SecureReward or Rush, which use the
// cooldown without a test.
void MiniGameData::Initialize() {
  _targetZone->AddMinigame(this);
  _cooldown = std::make_unique<inn::Cooldown>(_id);
  engine::DateTime last = LastTimePlayed();
  double passed = (UtcNow() - last).TotalSeconds();
  // More than a whole wait before its start, the device's clock was set back.
  bool cooling = std::abs(passed) < _cooldownDurationSeconds;
  using State = inn::Cooldown::CooldownState;
  _cooldown->Initialize(cooling ? State::Cooling : State::Idle, last.Ticks(),
                        _cooldownDurationSeconds);
  // Added after the state is set, so that picking up an old cooldown isn't taken for a change.
  _cooldown->StatusChanged.Add(this, &MiniGameData::OnCooldownChanged);
}

engine::DateTime MiniGameData::LastTimePlayed() const {
  return SaveManager::GetPersistentVariable<engine::DateTime>(_lastTimePlayedVar);
}

void MiniGameData::SetLastTimePlayed(engine::DateTime date) {
  SaveManager::SetPersistentVariable(_lastTimePlayedVar, date);
}

bool MiniGameData::IsUnlocked() const {
  return _targetZone->UnlockData().IsUnlocked();
}

engine::Object* MiniGameData::Owner() const {
  return _targetZone;
}

// Idle means that the game can be played again, Cooling that it no longer can. Finished is only
// passed through on the way to idle, so nothing is announced for it.
void MiniGameData::OnCooldownChanged(inn::Cooldown* cooldown) {
  switch (cooldown->Status()) {
    case inn::Cooldown::CooldownState::Idle:
      return OnRequested();
    case inn::Cooldown::CooldownState::Cooling:
      return OnExpired();
    case inn::Cooldown::CooldownState::Finished:
      return cooldown->ResetToIdle();
  }
}

void MiniGameData::OnRequested() {
  // In the game's own zone no notification is needed. Elsewhere the flag stays up until
  // OnZoneSelected finds the zone unlocked.
  if (inn::HotelController::Instance()->CurrentZone() != _targetZone) {
    _shouldShowNotification = true;
  }
  toolkit::EventBus::Instance().PublishEvent(this, MiniGameAvailableTriggered{.MiniGame = this});
  _availabilityChanged.Invoke();
}

void MiniGameData::OnExpired() {
  toolkit::EventBus::Instance().PublishEvent(this, MiniGameExpired{.MiniGame = this});
  _availabilityChanged.Invoke();
}

void MiniGameData::OnZoneSelected() {
  if (IsUnlocked()) _shouldShowNotification = false;
}

// The event is sent before anything is loaded, so it also counts openings that fail. On success
// the runner's Initialize has only been started, and goes on over the next frames.
bool MiniGameData::OnOpen(MinigameController& controller) {
  online::TNAnalyticsAdapter::SendGameEvent("MiniGameOpen", {{"ProductId", "Game" + _id}});
  // At most one scene per game: one left from an earlier opening goes first.
  if (_minigameInstance) engine::Destroy(_minigameInstance);
  _minigameInstance = nullptr;
  auto* source = engine::Assets::Load<engine::SceneObject>(_gameTemplate);
  if (!source) return false;
  _minigameInstance = engine::Instantiate(source);
  auto* runner = _minigameInstance->Get<MiniGameRunner>();
  if (!runner) return false;
  runner->StartRoutine(runner->Initialize(this, controller.Camera()));
  return true;
}

void MiniGameData::OnClosed() {
  if (_minigameInstance) engine::Destroy(_minigameInstance);
  _minigameInstance = nullptr;
  toolkit::EventBus::Instance().PublishEvent(this, MiniGameClosed{.MiniGame = this});
}

// Called through the runner's GameCompleted, which its Initialize binds to this method. It pays
// nothing; the reward goes through SetFinalReward and ClaimReward.
void MiniGameData::OnCompleted() {
  toolkit::EventBus::Instance().PublishEvent(this, MiniGameCompleted{.MiniGame = this});
  Preferences().SetInt(_id + "_completed", 1);
  online::TNAnalyticsAdapter::SendGameEvent("MiniGameCompleted", {{"ProductId", "Game" + _id}});
}

// Only remembers the reward and the place it is shown to come from. A second call before
// SecureReward replaces the first.
void MiniGameData::SetFinalReward(const inn::RewardData& reward, engine::Vec2 position) {
  _finalReward = reward;
  _rewardPosition = position;
}

void MiniGameData::SecureReward() {
  // Taking the value out makes a second call return below, so ClaimReward can call this again
  // after the ad button already has.
  std::optional<inn::RewardData> reward = std::exchange(_finalReward, std::nullopt);
  if (!reward) return;
  SetLastTimePlayed(UtcNow());
  _cooldown->StartCoolingNow();
  // The lambda refers to the local reward, so it has to run before the move below. Pay makes the
  // matching Release.
  inn::EconomyManager::Instance()->InFlight().Hold([&] { PayOut(*reward, 1); });
  _securedReward = std::move(reward);
}

// A multiplier of 2 or more clears the strikes; a plain claim adds one. With MaxStrikes at 3 and 2
// strikes stored, this claim is the third and an interstitial comes before Pay. Minors never get
// it: their count just goes on rising.
void MiniGameData::ClaimReward(int multiplier) {
  SecureReward();
  if (!_securedReward) return;
  int strikes = multiplier >= 2 ? 0 : Preferences().GetInt(StrikesKey, 0) + 1;
  if (strikes >= MaxStrikes && !services::CCPA::isMinor()) {
    inn::AdsControllerBridge::ShowGeneralAd([this](bool shown) { OnInterstitialCompleted(shown); },
                                            engine::EnumName(_interstitialAd),
                                            inn::AdCategory::Interstitial);
    // The new count isn't stored here, since OnInterstitialCompleted sets it by whether the ad was
    // shown.
    return;
  }
  Preferences().SetInt(StrikesKey, strikes);
  Pay(multiplier);
}

void MiniGameData::OnInterstitialCompleted(bool shown) {
  engine::Log::Error(std::string("Interstitial finished ") + (shown ? "True" : "False"));
  Pay(1);
  // An ad that wasn't shown leaves the strike standing: 2 becomes 3, and the next plain claim
  // tries an ad again.
  Preferences().SetInt(StrikesKey, shown ? 0 : Preferences().GetInt(StrikesKey, 0) + 1);
}

void MiniGameData::Pay(int multiplier) {
  std::optional<inn::RewardData> reward = std::exchange(_securedReward, std::nullopt);
  // SecureReward has already paid once, so only the rest is due: 1 more for a multiplier of 2,
  // nothing for 1.
  if (reward && multiplier > 1) PayOut(*reward, multiplier - 1);
  inn::EconomyManager::Instance()->InFlight().Release();
}

void MiniGameData::PayOut(const inn::RewardData& reward, int multiplier) {
  inn::RewardsManager::Instance()->ClaimReward(reward, _rewardPosition, true, multiplier);
}

void MiniGameData::Rush() {
  _cooldown->CompleteCooldown();
  // One second more than the wait, so that Initialize finds the cooldown over in the next run:
  // with 300 seconds the date lies 301 back.
  SetLastTimePlayed(UtcNow() - engine::TimeSpan::FromSeconds(_cooldownDurationSeconds + 1));
}

}  // namespace house_activities
