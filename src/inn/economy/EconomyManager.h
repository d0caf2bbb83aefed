#pragma once

#include <string>
#include <vector>

#include "engine/core/Math.h"
#include "engine/core/SceneObject.h"
#include "engine/motion/Curve.h"
#include "inn/ValueEvent.h"
#include "inn/catalog/ProductsCatalogData.h"
#include "inn/economy/MoneyInFlight.h"
#include "inn/economy/ProgressionData.h"
#include "inn/economy/RewardData.h"
#include "toolkit/core/EventBus.h"
#include "toolkit/core/StageSingleton.h"

namespace framework {
class VariableBase;
}

namespace inn {

class DailyRewardsManager;
class ZonesGroup;

// Shows an amount of money over the place where it was found.
class IAmountDisplay {
 public:
  virtual ~IAmountDisplay() = default;
  virtual void SetAmount(double amount) = 0;
};

// The player's balances. The reputation isn't stored: it follows from what the player owns, and the
// inn's level follows from it.
class EconomyManager : public toolkit::StageSingleton<EconomyManager>,
                       public toolkit::IEventPublisher {
 public:
  EconomyManager();

  // With the new balance. `ReputationChanged` tells a new listener nothing before the start.
  ValueEvent<double> SoftCurrencyChanged, HardCurrencyChanged, AdTicketChanged, ReputationChanged;
  // After any of them.
  engine::Event<double> CurrencyChanged;

  // Of coins, gems or tickets; 0 for what else has a price.
  double Balance(CurrencyType currency);
  double SoftCurrency() { return Balance(CurrencyType::SoftCurrency); }
  double HardCurrency() { return Balance(CurrencyType::HardCurrency); }
  double AdTicket() { return Balance(CurrencyType::AdTicket); }
  void SetSoftCurrency(double value) { SetBalance(CurrencyType::SoftCurrency, value); }
  void SetHardCurrency(double value) { SetBalance(CurrencyType::HardCurrency, value); }
  void SetAdTicket(double value) { SetBalance(CurrencyType::AdTicket, value); }
  // -1 until the start-up has counted it.
  double Reputation() const { return _reputationLoaded ? _reputation : -1; }
  bool ReputationLoaded() const { return _reputationLoaded; }
  void SetReputation(double value);

  // Amounts are rounded to whole numbers, half to even.
  void AddCurrency(double amount, CurrencyType currency);
  void SubstractCurrency(double amount, CurrencyType currency) { AddCurrency(-amount, currency); }
  bool HasEnoughCurrency(double amount, CurrencyType currency);
  // False, with the player told, when the balance is short.
  bool SpendCurrency(double amount, CurrencyType currency);
  // For what is picked up in the scene: flies to the counter and is credited there.
  void AddCurrencyFromParticles(double amount, engine::Vec3 position, CurrencyType currency,
                                bool showText);

  engine::Sprite* GetCurrencyIcon(CurrencyType currency) const;
  double CalculateRushCost(double remainingSeconds) const;
  // Of the reception counter, rounded.
  static double TipsPerMinute();
  // What the furniture adds to each room payment.
  double CurrentExtraIncome();
  void TestCurrentExtraIncome();

  ProgressionData& Progression() { return _progressionData; }
  const std::vector<RewardData>& Rewards() const { return _rewards; }
  // None when no level has a reward.
  const RewardData* GetRewardByLevel(int level) const;
  const RewardData* GetCurrentLevelReward() const;

  // Money on its way to a counter.
  MoneyInFlight& InFlight() { return _inFlight; }

  void OnStart() override;
  void OnLateFrame() override { _inFlight.Update(); }
  void OnPause(bool paused) override;
  void OnFocus(bool focused) override;
  void OnQuit() override { _inFlight.Settle(); }
  void OnDisable() override;

 protected:
  void InitializeSingleton() override;

 private:
  ENGINE_DESCRIBED(EconomyManager);

  framework::VariableBase* Variable(CurrencyType currency);
  void SetBalance(CurrencyType currency, double value);
  void TakeUpBalances();
  void UnlockBellBoy();
  void RebuildReputation();
  void StoreLevel(ProgressionData& progression);
  double OwnedReputation() const;
  void ApplyUnappliedRewards();
  void UpdateStatusAvailability(double previous);

  std::string _adTicketVar;
  std::string _softCurrencyVar;
  std::string _hardCurrencyVar;
  engine::Ref<engine::SceneObject> _amountPrefab;
  bool _reputationLoaded = false;
  engine::Ref<ZonesGroup> _zones;
  engine::Ref<CatalogGroup> _guests;
  double _reputation = -1;
  double _earlyReputation = 0;                  // earned before the start-up has counted the rest
  framework::VariableBase* _variables[3] = {};  // coins, gems, tickets
  ProgressionData _progressionData;
  std::vector<RewardData> _rewards;
  engine::Ref<DailyRewardsManager> _dailyRewards;
  engine::Ref<CharacterData> _bellBoy;
  std::vector<engine::Ref<engine::Sprite>> _currencyIcons;
  engine::Curve _rushCostCurve;
  MoneyInFlight _inFlight;
};

}  // namespace inn
