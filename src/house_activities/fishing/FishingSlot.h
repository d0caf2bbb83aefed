#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Math.h"
#include "inn/economy/RewardData.h"
#include "toolkit/core/EventBus.h"
#include "toolkit/records/TimersController.h"

namespace house_activities {

// One seat at the pond: who fishes there, how long it still takes, and what bit.
class FishingSlot : public engine::Tracked, public toolkit::IEventPublisher {
 public:
  enum class FishingStatus { Empty, Fishing, Hooked, RewardLoaded };

  // What the save keeps; the names are stored.
  struct Record {
    FishingStatus _status = FishingStatus::Empty;
    int _currentFishingCount = 0;
    int64_t _startTimeTicks = 0;
    std::string _guestId;
    std::vector<std::string> _unlockedFishesRecord;
    int SmallFishRepetitionCount = 0, MediumFishRepetitionCount = 0, LargeFishRepetitionCount = 0;
  };

  explicit FishingSlot(int id) : _id(id) {}

  engine::Event<FishingSlot*> StatusChanged;

  // Goes on where the record stands; a wait that ended meanwhile is over at once.
  void Initialize(const Record& record, float duration);
  Record Save() const;

  void StartFishing(float duration, const std::string& guestId);
  void CompleteFishing();
  // False unless a fish is on the hook.
  bool PrepareFishingReward(const inn::RewardData& reward);
  // Pays the catch. False when there is none.
  bool ReleaseFishing(engine::Vec2 position);

  int GetFishCount(const std::string& fishId) const;
  void ResetFishRecord(const std::string& fishId);
  void RegisterFish(const std::string& fishId) { ++_unlockedFishes[fishId]; }

  int Id() const { return _id; }
  std::string SlotId() const;
  FishingStatus Status() const { return _status; }
  int CurrentFishingCount() const { return _currentFishingCount; }
  // When the current wait began, in UTC.
  int64_t StartTimeTicks() const { return _startTimeTicks; }
  float DurationInSeconds() const { return _durationInSeconds; }
  // None unless somebody waits.
  toolkit::Timer* CurrentTimer() const { return _currentTimer.get(); }
  const std::string& GuestID() const { return _guestId; }
  // "fish;count" of each fish that bit here.
  std::vector<std::string> UnlockedFishesRecord() const;
  const inn::RewardData* Reward() const { return _reward ? &*_reward : nullptr; }
  double RemainingSeconds() const;

  // How often each size came since its last reset; see FishingRewardsPool.
  int SmallFishRepetitionCount = 0, MediumFishRepetitionCount = 0, LargeFishRepetitionCount = 0;

 private:
  void RegisterTimer();

  int _id;
  FishingStatus _status = FishingStatus::Empty;
  int _currentFishingCount = 0;
  int64_t _startTimeTicks = 0;  // UTC
  std::string _guestId;
  std::map<std::string, int> _unlockedFishes;
  float _durationInSeconds = 0;
  toolkit::TimersController::TimerPtr _currentTimer;
  std::optional<inn::RewardData> _reward;
};

struct FishingStarted : toolkit::IEvent {
  engine::Ref<FishingSlot> Slot;
};
struct FishingCompleted : toolkit::IEvent {
  engine::Ref<FishingSlot> Slot;
};
struct FishingRewardLoaded : toolkit::IEvent {
  engine::Ref<FishingSlot> Slot;
};
struct FishingReleased : toolkit::IEvent {
  engine::Ref<FishingSlot> Slot;
};
struct FishingRushed : toolkit::IEvent {
  engine::Ref<FishingSlot> Slot;
};

}  // namespace house_activities
