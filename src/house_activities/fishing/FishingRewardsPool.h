#pragma once

#include "engine/core/Asset.h"
#include "inn/economy/RewardData.h"

namespace inn {
class FurnitureData;
}

namespace house_activities {

class FishingSlot;

// Decides what bites. Fish are the skins of one furniture item for each size; the player's rods
// attract bigger ones.
class FishingRewardsPool : public engine::DataAsset {
 public:
  enum class FishingRewardType { SmallFish, MediumFish, LargeFish };

  struct FishingReward {
    float StartingProbability = 0;
    int AllowedRepetitions = 1;  // then another size takes its turn
    FishingRewardType RewardType = FishingRewardType::SmallFish;
    engine::Ref<inn::FurnitureData> Rewards;
  };

  // Counts the draw on the slot and unlocks a fish that is new.
  inn::RewardData GetReward(FishingSlot& slot) const;

 private:
  ENGINE_DESCRIBED(FishingRewardsPool);
  struct Chances {
    float small, medium;  // upper bounds; what lies above is large
  };
  Chances AdjustProbability() const;
  const FishingReward& GetRandomReward(FishingSlot& slot) const;
  const FishingReward& GiveSmallReward(FishingSlot& slot) const;
  const FishingReward& GiveMediumReward(FishingSlot& slot) const;
  const FishingReward& GiveLargeReward(FishingSlot& slot) const;
  inn::RewardData BuildRewardData(FishingSlot& slot, const FishingReward& group) const;

  FishingReward _smallRewards, _mediumRewards, _bigRewards;
  engine::Ref<inn::FurnitureData> _fishingRods;
  int _maxFishCount = 3;  // of one kind at one slot, until all have had their turn
};

}  // namespace house_activities
