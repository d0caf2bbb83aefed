#pragma once

#include "engine/core/Math.h"
#include "framework/tools/IRewardPayer.h"
#include "inn/economy/RewardData.h"
#include "toolkit/core/EventBus.h"
#include "toolkit/core/StageSingleton.h"

namespace inn {

// Pays every reward. Positions are those of the interface element that pays; zero stands for the
// default one.
class RewardsManager : public toolkit::StageSingleton<RewardsManager>,
                       public toolkit::IEventPublisher,
                       public framework::IRewardPayer {
 public:
  // Flies a few particles to the currency's counter; each credits its share when it arrives.
  void ClaimReward(double amount, CurrencyType currency, engine::Vec2 position = {},
                   int multiplier = 1);
  // Without consumables only the fixed unlocks are granted: no money, no guests by chance.
  void ClaimReward(const RewardData& reward, engine::Vec2 position = {},
                   bool claimConsumables = true, int multiplier = 1);

  void PayHardCurrency(int amount, engine::Vec2 from) override {
    ClaimReward(amount, CurrencyType::HardCurrency, from);
  }

  static double GetRewardAmount(const RewardData::RewardPayout& payout);
  engine::Vec2 DefaultPosition() const;
  // Credits at once, with the currency's sound.
  void AddCurrencyCallback(double amount, CurrencyType currency);

 protected:
  void InitializeSingleton() override { SetAsPersistentSingleton(); }

 private:
  ENGINE_DESCRIBED(RewardsManager);
  void ClaimFish(FurnitureSkinData* fish);

  engine::Ref<engine::SceneObject> _defaultRewardPosition;
};

}  // namespace inn
