/*
 * Draws the size of a catch, then the fish, then what it pays. GetReward takes a size from chances
 * that unlocked rods shift, and repetition counts may turn it into another size. BuildRewardData
 * then draws a fish of that size and unlocks it if it is new. Counts and tallies live on the
 * FishingSlot passed in, so two slots keep separate turns.
 */
#include "house_activities/fishing/FishingRewardsPool.h"

#include <algorithm>
#include <vector>

#include "engine/core/Random.h"
#include "house_activities/fishing/FishingSlot.h"
#include "inn/catalog/FurnitureData.h"

namespace house_activities {
namespace {

using inn::CurrencyType;
using Payout = inn::RewardData::RewardPayout;
using Type = FishingRewardsPool::FishingRewardType;

// A known fish weighs as much as three new ones.
constexpr int kKnownFishEntries = 3;

// Used for a fish that was already known. A draw of 0.8 gives 1 hard currency for a medium fish
// and for a large one; a small fish ignores the draw and gets the 3 at the end.
Payout PayoutFor(Type type) {
  float draw = engine::Random::Value();
  constexpr bool kMinutes = true;
  switch (type) {
    case Type::SmallFish:
      break;
    case Type::MediumFish:
      if (draw < 0.7f) return {CurrencyType::SoftCurrency, 6, kMinutes};
      return {CurrencyType::HardCurrency, 1};
    case Type::LargeFish:
      if (draw < 0.5f) return {CurrencyType::SoftCurrency, 10, kMinutes};
      if (draw < 0.9f) return {CurrencyType::HardCurrency, 1};
      return {CurrencyType::AdTicket, 1};
  }
  return {CurrencyType::SoftCurrency, 3, kMinutes};
}

bool HasKnownFish(const FishingRewardsPool::FishingReward& group) {
  return group.Rewards->CurrentSkin() ||
         std::ranges::any_of(group.Rewards->Skins(), [](inn::FurnitureSkinData* fish) {
           return fish->UnlockData().IsUnlocked();
         });
}

}  // namespace

ENGINE_ENUM(FishingRewardsPool::FishingRewardType, SmallFish, MediumFish, LargeFish);

ENGINE_TYPE_AS(FishingRewardsPool::FishingReward, FishingRewardType) {
  ENGINE_FIELDS(StartingProbability, AllowedRepetitions, RewardType, Rewards);
}

ENGINE_TYPE(FishingRewardsPool) {
  type.Base<engine::DataAsset>();
  ENGINE_FIELDS(_smallRewards, _mediumRewards, _bigRewards, _fishingRods, _maxFishCount);
}

inn::RewardData FishingRewardsPool::GetReward(FishingSlot& slot) const {
  // While no fish is known, the catch comes from the medium group and bypasses GetRandomReward, so
  // the repetition counts stay untouched.
  bool caughtBefore =
      HasKnownFish(_smallRewards) || HasKnownFish(_mediumRewards) || HasKnownFish(_bigRewards);
  return BuildRewardData(slot, caughtBefore ? GetRandomReward(slot) : _mediumRewards);
}

FishingRewardsPool::Chances FishingRewardsPool::AdjustProbability() const {
  float small = _smallRewards.StartingProbability;
  float medium = _mediumRewards.StartingProbability;
  // Skills of unlocked rods add up. Two thirds of what small loses goes to medium, and the rest
  // falls to large, which has no bound of its own. From 0.6 and 0.3, a skill of 0.09 gives bounds
  // of 0.51 and 0.87, so large grows from 0.10 to 0.13.
  for (inn::FurnitureSkinData* rod : _fishingRods->Skins()) {
    float skill = rod->ReputationData().FishingSkills();
    if (!rod->UnlockData().IsUnlocked() || skill <= 0) continue;
    small -= skill;
    medium += skill / 3 * 2;
  }
  return {small, small + medium};
}

const FishingRewardsPool::FishingReward& FishingRewardsPool::GetRandomReward(
    FishingSlot& slot) const {
  Chances chances = AdjustProbability();
  float draw = engine::Random::Value();
  if (draw <= chances.small) return GiveSmallReward(slot);
  if (draw <= chances.medium) return GiveMediumReward(slot);
  return GiveLargeReward(slot);
}

const FishingRewardsPool::FishingReward& FishingRewardsPool::GiveSmallReward(
    FishingSlot& slot) const {
  // Counts since the last reset, not draws in a row. With one repetition allowed, the second small
  // draw resets the count and goes to medium, which may pass it on to large.
  if (++slot.SmallFishRepetitionCount <= _smallRewards.AllowedRepetitions) return _smallRewards;
  slot.SmallFishRepetitionCount = 0;
  return GiveMediumReward(slot);
}

const FishingRewardsPool::FishingReward& FishingRewardsPool::GiveMediumReward(
    FishingSlot& slot) const {
  if (++slot.MediumFishRepetitionCount <= _mediumRewards.AllowedRepetitions) return _mediumRewards;
  slot.MediumFishRepetitionCount = 0;
  // Returns the large group without checking its limit. Through GiveLargeReward, two sizes that
  // allow no repetition would call each other without end.
  ++slot.LargeFishRepetitionCount;
  return _bigRewards;
}

const FishingRewardsPool::FishingReward& FishingRewardsPool::GiveLargeReward(
    FishingSlot& slot) const {
  if (++slot.LargeFishRepetitionCount <= _bigRewards.AllowedRepetitions) return _bigRewards;
  slot.LargeFishRepetitionCount = 0;
  ++slot.MediumFishRepetitionCount;
  return _mediumRewards;
}

inn::RewardData FishingRewardsPool::BuildRewardData(FishingSlot& slot,
                                                    const FishingReward& group) const {
  const auto& fishes = group.Rewards->Skins();
  std::vector<inn::FurnitureSkinData*> candidates;
  for (inn::FurnitureSkinData* fish : fishes) {
    if (slot.GetFishCount(fish->UnlockData().SaveName()) >= _maxFishCount) continue;
    candidates.insert(candidates.end(), fish->UnlockData().IsUnlocked() ? kKnownFishEntries : 1,
                      fish);
  }
  if (candidates.empty()) {
    // Every fish of this size is at the limit, so their tallies restart and each gets one entry,
    // known or not. The group must hold at least one skin.
    for (inn::FurnitureSkinData* fish : fishes) {
      slot.ResetFishRecord(fish->UnlockData().SaveName());
      candidates.push_back(fish);
    }
  }
  int index = engine::Random::Range(0, static_cast<int>(candidates.size()));
  inn::FurnitureSkinData* fish = candidates[static_cast<size_t>(index)];
  slot.RegisterFish(fish->UnlockData().SaveName());

  inn::RewardData reward;
  reward.SetUnlockedFish(fish);
  // Must be asked before SetUnlocked, or a new fish would earn the payout of a known one.
  if (fish->UnlockData().IsUnlocked()) {
    reward.Payouts().push_back(PayoutFor(group.RewardType));
    return reward;
  }
  reward.SetIsNewFish(true);
  fish->SetUnlocked();
  double reputation = fish->ReputationData().ReputationIncrease();
  if (reputation > 0) reward.Payouts().emplace_back(CurrencyType::Reputation, reputation);
  return reward;
}

}  // namespace house_activities
