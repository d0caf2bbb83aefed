#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/core/SceneObject.h"
#include "engine/motion/Curve.h"
#include "engine/platform/DateTime.h"
#include "inn/catalog/Capabilities.h"
#include "inn/catalog/IMiniGame.h"
#include "inn/economy/RewardData.h"
#include "inn/timers/IRushable.h"
#include "toolkit/core/EventBus.h"

namespace inn {
class ZoneData;
}

namespace house_activities {

class MinigameController;

// A mini-game of a zone: how it is played and paid, and when it can be played again.
class MiniGameData : public engine::DataAsset,
                     public toolkit::IEventPublisher,
                     public inn::IRushable,
                     public inn::INameable,
                     public inn::IDrawable,
                     public inn::ICatalogable,
                     public inn::IMiniGame {
 public:
  // So many rewards in a row that were not doubled by an ad; then an interstitial comes first.
  static constexpr int MaxStrikes = 3;
  static constexpr const char* StrikesKey = "MiniGameStrikes";

  // Once a run: joins its zone and goes on with the cooldown.
  void Initialize();

  // Opens the game's scene. False when it can't be made.
  bool OnOpen(MinigameController& controller);
  void OnClosed();
  // The play has reached its last stage.
  void OnCompleted();

  void SetFinalReward(const inn::RewardData& reward, engine::Vec2 position);
  // The reward is the player's from now on and the cooldown begins, whatever becomes of an
  // advertisement before the claim.
  void SecureReward();
  // Pays the final reward, once.
  void ClaimReward(int multiplier);

  const std::string& Id() const { return _id; }
  const std::string& Description() const { return _description; }
  const std::string& MiniGameScreen() const { return _miniGameScreen; }
  inn::ZoneData* TargetZone() const { return _targetZone; }
  const std::string& MusicTrack() const { return _musicTrack; }
  const std::string& MusicVariant() const { return _musicVariant; }
  int MaxStages() const { return _maxStages; }
  // Seconds, by the number of stages played before.
  const engine::Curve& StageDuration() const { return _stageDuration; }
  double HardCurrencyLimit() const { return _hardCurrencyLimit; }
  double SoftCurrencyMultiplier() const { return _softCurrencyMultiplier; }
  inn::AdType RewardedAd() const { return _rewardedAd; }
  float CooldownDurationSeconds() const { return _cooldownDurationSeconds; }

  engine::DateTime LastTimePlayed() const;
  void SetLastTimePlayed(engine::DateTime date);
  bool IsUnlocked() const;
  bool IsCooling() const { return _cooldown && _cooldown->IsCooling(); }

  // inn::IMiniGame
  engine::Event<>& AvailabilityChanged() override { return _availabilityChanged; }
  bool IsReady() override { return IsUnlocked() && !IsCooling(); }
  bool ShouldShowNotification() const override { return _shouldShowNotification; }
  void OnRequested() override;
  void OnZoneSelected() override;

  // inn::IRushable
  inn::AdType RushCooldownAd() const override { return _cooldownAd; }
  inn::Cooldown* Cooldown() const override { return _cooldown.get(); }
  engine::Sprite* RushHeaderIcon() const override { return _rushHeaderIcon; }
  std::string RushScreenName() const override { return _rushScreenName; }
  std::string RushDescription() const override { return _rushDescription; }
  void Rush() override;

  const inn::NameData& NameData() const override { return _nameData; }
  const inn::DrawableData& DrawableData() const override { return _drawableData; }
  engine::Event<const inn::DrawableData&>& DrawableChanged() override { return _drawableChanged; }
  engine::Object* Owner() const override;
  // It always belongs to its zone.
  void SetOwner(engine::Object*) override {}

 private:
  ENGINE_DESCRIBED(MiniGameData);
  void OnCooldownChanged(inn::Cooldown* cooldown);
  void OnExpired();
  void Pay(int multiplier);
  void PayOut(const inn::RewardData& reward, int multiplier);
  void OnInterstitialCompleted(bool shown);

  std::string _id;
  std::string _lastTimePlayedVar;  // "Collection:Variable"
  std::string _description;
  std::string _miniGameScreen = "MiniGameScreen";
  inn::DrawableData _drawableData;
  inn::NameData _nameData;
  std::string _gameTemplate;
  float _cooldownDurationSeconds = 300;
  engine::Ref<inn::ZoneData> _targetZone;
  std::string _musicTrack, _musicVariant;
  int _maxStages = 10;
  engine::Curve _stageDuration;
  double _hardCurrencyLimit = 3;
  double _softCurrencyMultiplier = 1;
  inn::AdType _rewardedAd = inn::AdType::ImpostorMinigame;
  inn::AdType _cooldownAd = inn::AdType::ImpostorMinigameCooldown;
  inn::AdType _interstitialAd = inn::AdType::BetweenMinigames;
  std::string _rushScreenName = "RushCooldownScreen";
  engine::Ref<engine::Sprite> _rushHeaderIcon;
  std::string _rushDescription;

  engine::Event<> _availabilityChanged;
  engine::Event<const inn::DrawableData&> _drawableChanged;
  std::unique_ptr<inn::Cooldown> _cooldown;
  engine::Ref<engine::SceneObject> _minigameInstance;
  std::optional<inn::RewardData> _finalReward;
  std::optional<inn::RewardData> _securedReward;  // to be shown and, perhaps, doubled
  engine::Vec2 _rewardPosition;
  bool _shouldShowNotification = false;
};

}  // namespace house_activities
