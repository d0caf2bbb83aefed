/*
 * Carries what a reward gives: payouts of money, named guests, a manager, a fish, a skin bundle
 * and two slots for a guest picked by kind. The types only hold data; RewardsManager reads them
 * and grants their content. A payout is either a fixed amount or, when dynamic, a number of
 * minutes to be turned into money at the moment of the claim.
 */
#pragma once

#include <vector>

#include "engine/core/Type.h"
#include "engine/graphics/Sprite.h"
#include "inn/economy/CurrencyType.h"

namespace inn {

class CharacterData;
class FurnitureSkinBundle;
class FurnitureSkinData;
class NormalGuestData;
class SpecialGuestData;

// Money and unlocks given together.
class RewardData {
 public:
  enum class GuestType { None, Normal, Special, Unwanted };

  struct RewardPayout {
    RewardPayout() = default;
    RewardPayout(inn::CurrencyType currency, double amount, bool isDynamic = false)
        : CurrencyType(currency), Amount(amount), IsDynamic(isDynamic) {}

    // Written with inn:: because the member of the same name hides the type inside this struct.
    inn::CurrencyType CurrencyType = inn::CurrencyType::SoftCurrency;
    double Amount = 0;  // minutes of tips when dynamic
    double Limit = 0;   // of a dynamic payout; 0 for none
    bool IsDynamic = false;

    engine::Sprite* Icon() const;
  };

  std::vector<RewardPayout>& Payouts() { return _payouts; }
  const std::vector<RewardPayout>& Payouts() const { return _payouts; }
  NormalGuestData* NormalGuest() const { return _normalGuest; }
  SpecialGuestData* SpecialGuest() const { return _specialGuest; }
  // The two slots are independent: each one that is not None asks for an unlock of its own, even
  // if both name the same kind.
  GuestType UnlockedGuest() const { return _unlockedGuest; }
  GuestType UnlockedGuest2() const { return _unlockedGuest2; }
  CharacterData* UnlockedManager() const { return _unlockedManager; }
  // The fish is caught for the first time.
  bool IsNewFish() const { return _isNewFish; }
  void SetIsNewFish(bool isNew) { _isNewFish = isNew; }
  FurnitureSkinData* UnlockedFish() const { return _unlockedFish; }
  void SetUnlockedFish(FurnitureSkinData* fish);
  FurnitureSkinBundle* SkinBundle() const { return _skinBundle; }

 private:
  ENGINE_DESCRIBED(RewardData);
  std::vector<RewardPayout> _payouts;
  engine::Ref<NormalGuestData> _normalGuest;
  engine::Ref<SpecialGuestData> _specialGuest;
  GuestType _unlockedGuest = GuestType::None;
  GuestType _unlockedGuest2 = GuestType::None;
  engine::Ref<CharacterData> _unlockedManager;
  bool _isNewFish = false;
  engine::Ref<FurnitureSkinData> _unlockedFish;
  engine::Ref<FurnitureSkinBundle> _skinBundle;
};

// The reward of a quest, product or step of the guide.
class RewardableData {
 public:
  // The method hides the type's name in this class, hence inn::RewardData here and below.
  const inn::RewardData& RewardData() const { return _rewardData; }

 private:
  ENGINE_DESCRIBED(RewardableData);
  inn::RewardData _rewardData;
};

}  // namespace inn
