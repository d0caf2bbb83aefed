#pragma once

#include <memory>
#include <vector>

#include "engine/motion/Curve.h"
#include "house_activities/fishing/FishingRewardsPool.h"
#include "house_activities/fishing/FishingSlot.h"
#include "toolkit/core/StageSingleton.h"

namespace house_activities {

// The pond's three seats. A wait goes on while the game is closed. An index without a seat changes
// nothing.
class FishingManager : public toolkit::StageSingleton<FishingManager>,
                       public toolkit::IEventPublisher {
 public:
  static constexpr int SlotCount = 3;

  const std::vector<std::unique_ptr<FishingSlot>>& Slots() const { return _slots; }
  FishingSlot* GetSlot(int index) const;

  // The guest sits down at an empty seat.
  void StartFishing(int index, const std::string& guestId);
  // Draws what is on the hook.
  void PrepareReward(int index);
  void ClaimFishingReward(int index, engine::Vec2 position);
  // Ends the wait of a seat where somebody fishes.
  void RushFishingSlot(int index);
  void SaveSlot(const FishingSlot& slot);
  // Seconds.
  float CalculateDuration(int index, int catchCount) const;

 protected:
  void InitializeSingleton() override;

 private:
  ENGINE_DESCRIBED(FishingManager);
  // The seconds until a fish bites, for each line in the water.
  static std::vector<float> Waits();
  void Load();

  std::string _collection = "FishingSystem";
  std::string _varName = "FishingSlot";
  engine::Curve _durationCurve;
  engine::Ref<FishingRewardsPool> _rewardsPool;
  std::vector<std::unique_ptr<FishingSlot>> _slots;
};

}  // namespace house_activities
