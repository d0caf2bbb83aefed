/*
 * Registers the fields of rewards and payouts with the engine's type description and lets a payout
 * be read from a short text. Text ending in " minutes" becomes a dynamic payout, and other text
 * goes to ParseAmount for a fixed price.
 */
#include "inn/economy/RewardData.h"

#include "engine/platform/TextForm.h"
#include "inn/catalog/FurnitureSkinBundle.h"
#include "inn/catalog/FurnitureSkinData.h"
#include "inn/catalog/NormalGuestData.h"
#include "inn/catalog/SpecialGuestData.h"
#include "inn/economy/EconomyManager.h"

namespace inn {

ENGINE_ENUM(RewardData::GuestType, None, Normal, Special, Unwanted);

// "50 coins" as a price, or "10 minutes" of tips.
ENGINE_TYPE_AS(RewardData::RewardPayout, RewardPayoutType) {
  using Payout = RewardData::RewardPayout;
  type.Field("currencyType", &Payout::CurrencyType);
  type.Field("amount", &Payout::Amount);
  type.Field("limit", &Payout::Limit);
  type.Field("isDynamic", &Payout::IsDynamic);
  type.FromText([](void* record, std::string_view text) {
    auto& payout = *static_cast<Payout*>(record);
    constexpr std::string_view kMinutes = " minutes";
    // Tested first, with the space before the word as part of the suffix: "10 minutes" leaves "10"
    // for ParseDouble.
    if (text.ends_with(kMinutes)) {
      std::optional<double> minutes =
          engine::ParseDouble(text.substr(0, text.size() - kMinutes.size()));
      // Assigned only on success, so text that fails to parse leaves the record as it was. The
      // whole payout is replaced, which puts Limit back to 0.
      if (minutes) payout = Payout(CurrencyType::SoftCurrency, *minutes, true);
      return minutes.has_value();
    }
    std::optional<PurchaseData> amount = ParseAmount(text);
    if (amount) payout = Payout(amount->CurrencyType(), amount->Price());
    return amount.has_value();
  });
}

ENGINE_TYPE(RewardData) {
  ENGINE_FIELDS(_payouts, _normalGuest, _specialGuest, _unlockedGuest, _unlockedGuest2,
                _unlockedManager, _isNewFish, _unlockedFish, _skinBundle);
}

ENGINE_TYPE(RewardableData) {
  ENGINE_FIELDS(_rewardData);
}

engine::Sprite* RewardData::RewardPayout::Icon() const {
  return EconomyManager::Instance()->GetCurrencyIcon(CurrencyType);
}

void RewardData::SetUnlockedFish(FurnitureSkinData* fish) {
  _unlockedFish = fish;
}

}  // namespace inn
