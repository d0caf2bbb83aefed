/*
 * Turns rewards into money and unlocks. A RewardData is taken apart: each payout gets its amount
 * from GetRewardAmount and goes to the ClaimReward for a single currency, which splits it into
 * shares and sends them off through the EconomyManager. Each arriving share comes back to
 * AddCurrencyCallback, which credits it and plays the sound. Unlocks skip the flight and are
 * granted at once.
 */
#include "inn/economy/RewardsManager.h"

#include <algorithm>
#include <cmath>

#include "engine/platform/Rounding.h"
#include "framework/save/SaveManager.h"
#include "inn/HotelController.h"
#include "inn/catalog/FurnitureData.h"
#include "inn/catalog/FurnitureSkinBundle.h"
#include "inn/catalog/NormalGuestData.h"
#include "inn/catalog/SpecialGuestData.h"
#include "inn/economy/EconomyManager.h"
#include "inn/economy/GameSound.h"
#include "inn/messages/EconomyMessages.h"
#include "inn/messages/GameplayMessages.h"
#include "online/TNAnalyticsAdapter.h"

namespace inn {

ENGINE_TYPE(RewardsManager) {
  RewardsManager::Describe(type);
  ENGINE_FIELDS(_defaultRewardPosition);
}

namespace {

constexpr int kMostParticles = 7;

// The currencies that have a particle and a counter of their own; the index names both.
constexpr CurrencyType kFlying[] = {CurrencyType::SoftCurrency, CurrencyType::HardCurrency,
                                    CurrencyType::Reputation, CurrencyType::AdTicket};
// Must keep the order of kFlying, since one index reads both arrays.
constexpr const char* kReceivedSounds[] = {"softCurrencyReceived_SFX", "Hard_Currency_Received_SFX",
                                           "Reputation_Received_SFX", "adTicketReceived"};

// Gives no index for other currencies; these are still credited, but without a sound from the
// table.
std::optional<int> FlyingIndex(CurrencyType currency) {
  auto found = std::ranges::find(kFlying, currency);
  if (found == std::end(kFlying)) return std::nullopt;
  return static_cast<int>(found - kFlying);
}

// Normal guests are drawn by the guests controller itself, the other two kinds by a controller it
// hands out. If that one is null, nothing is unlocked.
void UnlockGuestByChance(IGuestsController& guests, RewardData::GuestType type) {
  ISpecialGuestsController* visitors = nullptr;
  switch (type) {
    case RewardData::GuestType::None:
      return;
    case RewardData::GuestType::Normal:
      guests.UnlockRandomNormalGuest();
      return;
    case RewardData::GuestType::Special:
      visitors = guests.SpecialGuests();
      break;
    case RewardData::GuestType::Unwanted:
      visitors = guests.UnwantedGuests();
      break;
  }
  if (visitors) visitors->UnlockRandom();
}

void UnlockOnce(CharacterData* guest) {
  if (guest && !guest->UnlockData().IsUnlocked()) guest->SetUnlocked();
}

}  // namespace

// Only dynamic soft currency is computed; other payouts return Amount unchanged. At 30 tips per
// minute, 10 minutes make 300, and a Limit of 200 cuts that to 200. The limit comes before the
// claim's multiplier, so a multiplier of 2 still pays 400.
double RewardsManager::GetRewardAmount(const RewardData::RewardPayout& payout) {
  if (payout.CurrencyType != CurrencyType::SoftCurrency || !payout.IsDynamic) return payout.Amount;
  double amount = EconomyManager::TipsPerMinute() * payout.Amount;
  return payout.Limit > 0 ? std::min(amount, payout.Limit) : amount;
}

engine::Vec2 RewardsManager::DefaultPosition() const {
  if (!_defaultRewardPosition) return {};
  engine::Vec3 position = _defaultRewardPosition->Position();
  return {position.x, position.y};
}

void RewardsManager::ClaimReward(double amount, CurrencyType currency, engine::Vec2 position,
                                 int multiplier) {
  // Compared with a small tolerance rather than with exact zero, as these are floating-point
  // coordinates.
  if (std::hypot(position.x, position.y) < 1e-5f) position = DefaultPosition();
  std::optional<int> flying = FlyingIndex(currency);
  if (currency == CurrencyType::AdTicket) {
    toolkit::EventBus::Instance().PublishEvent(this, AdTicketRewardTriggered{});
  }
  double total = amount * multiplier;
  // There are never more shares than whole units, so each share is at least 1. A total below 1
  // gives no steps and ends the claim.
  int steps = std::min(engine::TruncateToInt(total), kMostParticles);
  if (steps <= 0) return;
  double share = std::floor(total / steps);
  std::vector<double> shares(static_cast<size_t>(steps), share);
  // The last share takes the remainder, so the shares add up to the total. For 10 there are 7
  // steps with a share of 1: six of 1 and a last one of 4. For 3.5 they are 1, 1 and 1.5.
  shares.back() = total - share * (steps - 1);
  EconomyManager::Instance()->InFlight().Send(
      {position.x, position.y, 0}, flying, flying.value_or(0), currency, std::move(shares),
      [manager = engine::Ref<RewardsManager>(this), currency](double part) {
        if (manager) manager->AddCurrencyCallback(part, currency);
      });
  framework::SaveManager::SaveThisFrame();
}

void RewardsManager::AddCurrencyCallback(double amount, CurrencyType currency) {
  EconomyManager::Instance()->AddCurrency(amount, currency);
  if (std::optional<int> flying = FlyingIndex(currency)) PlaySfx(kReceivedSounds[*flying]);
}

void RewardsManager::ClaimReward(const RewardData& reward, engine::Vec2 position,
                                 bool claimConsumables, int multiplier) {
  HotelController* hotel = HotelController::Instance();
  if (claimConsumables) {
    for (const RewardData::RewardPayout& payout : reward.Payouts()) {
      ClaimReward(GetRewardAmount(payout), payout.CurrencyType, position, multiplier);
    }
    if (auto* guests = hotel->GuestsController<IGuestsController>()) {
      UnlockGuestByChance(*guests, reward.UnlockedGuest());
      UnlockGuestByChance(*guests, reward.UnlockedGuest2());
    }
  }
  UnlockOnce(reward.SpecialGuest());
  CharacterData* manager = reward.UnlockedManager();
  // Managers are unlocked through the workers controller rather than by SetUnlocked; without a
  // controller the manager stays as it is.
  if (manager && !manager->UnlockData().IsUnlocked()) {
    if (auto* workers = hotel->WorkersController<IWorkersController>()) {
      workers->UnlockManager(manager);
    }
  }
  FurnitureSkinBundle* bundle = reward.SkinBundle();
  // A partly unlocked bundle still qualifies; only a complete one is skipped.
  if (bundle && bundle->GetUnlockedCount() < bundle->GetBundleCount()) bundle->SetUnlocked();
  UnlockOnce(reward.NormalGuest());
  if (reward.UnlockedFish() && reward.IsNewFish()) ClaimFish(reward.UnlockedFish());
}

void RewardsManager::ClaimFish(FurnitureSkinData* fish) {
  // A fish whose owner is furniture is unlocked if that furniture already shows a skin, and
  // otherwise becomes its current skin. With any other owner both are skipped, but the news and
  // the analytics event still go out.
  if (auto* trophy = dynamic_cast<FurnitureData*>(fish->Owner())) {
    if (trophy->CurrentSkin()) {
      fish->SetUnlocked();
    } else {
      trophy->SetCurrentSkin(fish);
    }
  }
  toolkit::EventBus::Instance().PublishEvent(this, NewFishDiscovered{.Fish = fish});
  online::TNAnalyticsAdapter::SendGameEvent(
      "FishUnlocked", {{"ProductId", fish->UnlockData().InventoryItemName()}});
}

}  // namespace inn
