#pragma once

#include "engine/core/Asset.h"
#include "engine/core/Math.h"
#include "engine/platform/DateTime.h"
#include "inn/economy/RewardData.h"

namespace inn {

// One reward for each calendar day of the game clock on which the player comes. Days without a
// claim skip none: the day counts claims.
class DailyRewardsManager : public engine::DataAsset {
 public:
  struct RewardWeek {
    RewardData Day1, Day2, Day3, Day4, Day5, Day6, Day7;
    std::vector<const RewardData*> GetRewards() const {
      return {&Day1, &Day2, &Day3, &Day4, &Day5, &Day6, &Day7};
    }
  };

  engine::DateTime LastClaimedDate() const;
  int LastClaimedDay() const;

  int GetCurrentDay() const;
  int GetCurrentDayOfWeek() const { return GetCurrentDay() % 7; }
  int GetCurrentWeek() const { return GetCurrentDay() / 7; }
  const RewardWeek& GetCurrentWeekRewards() const;
  const RewardData& GetTodayReward() const;
  bool IsCurrentDayClaimed() const;
  // Ask whether it was claimed first.
  void ClaimTodayReward(engine::Vec2 position, int multiplier);

 private:
  ENGINE_DESCRIBED(DailyRewardsManager);
  int DaysSinceClaim() const;

  std::string _lastClaimedDateVar, _lastClaimedDayVar;
  std::vector<RewardWeek> _weeks;
  RewardWeek _defaultWeek;  // after those
};

}  // namespace inn
