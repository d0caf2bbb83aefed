/*
 * Works out which daily reward is due and pays it. Everything derives from two persistent
 * variables, the number of the last claimed day and the date of that claim, so a claim has to
 * update both.
 */
#include "inn/economy/DailyRewardsManager.h"

#include <algorithm>

#include "framework/save/SaveManager.h"
#include "framework/time/NTimeManager.h"
#include "inn/economy/RewardsManager.h"

namespace inn {

using framework::NTimeManager;
using framework::SaveManager;

ENGINE_TYPE_AS(DailyRewardsManager::RewardWeek, DailyRewardsWeek) {
  using Week = DailyRewardsManager::RewardWeek;
  type.Field("day1", &Week::Day1);
  type.Field("day2", &Week::Day2);
  type.Field("day3", &Week::Day3);
  type.Field("day4", &Week::Day4);
  type.Field("day5", &Week::Day5);
  type.Field("day6", &Week::Day6);
  type.Field("day7", &Week::Day7);
}

ENGINE_TYPE(DailyRewardsManager) {
  type.Base<engine::DataAsset>();
  ENGINE_FIELDS(_lastClaimedDateVar, _lastClaimedDayVar, _weeks, _defaultWeek);
}

engine::DateTime DailyRewardsManager::LastClaimedDate() const {
  return SaveManager::GetPersistentVariable<engine::DateTime>(_lastClaimedDateVar);
}

int DailyRewardsManager::LastClaimedDay() const {
  return std::max(SaveManager::GetPersistentVariable<int>(_lastClaimedDayVar), 0);
}

int DailyRewardsManager::DaysSinceClaim() const {
  // Counts calendar days, not spans of 24 hours: a claim at 23:50 is one day old at 00:10.
  return (NTimeManager::Today() - LastClaimedDate().Date()).Days();
}

int DailyRewardsManager::GetCurrentDay() const {
  // Moves on by one day at most, so missed days neither skip nor reset anything. After day 4, both
  // one and three days later give 5.
  return LastClaimedDay() + (DaysSinceClaim() >= 1 ? 1 : 0);
}

bool DailyRewardsManager::IsCurrentDayClaimed() const { return DaysSinceClaim() == 0; }

const DailyRewardsManager::RewardWeek& DailyRewardsManager::GetCurrentWeekRewards() const {
  auto week = static_cast<size_t>(GetCurrentWeek());
  // Weeks beyond the list get the default week: with 4 weeks listed, index 4 is the first to do
  // so.
  return week < _weeks.size() ? _weeks[week] : _defaultWeek;
}

const RewardData& DailyRewardsManager::GetTodayReward() const {
  return *GetCurrentWeekRewards().GetRewards()[static_cast<size_t>(GetCurrentDayOfWeek())];
}

void DailyRewardsManager::ClaimTodayReward(engine::Vec2 position, int multiplier) {
  RewardsManager::Instance()->ClaimReward(GetTodayReward(), position, true, multiplier);
  // The day must be stored before the date. With today's date already in place, GetCurrentDay
  // would no longer add 1 and the old day would be saved again.
  SaveManager::SetPersistentVariable(_lastClaimedDayVar, GetCurrentDay());
  SaveManager::SetPersistentVariable(_lastClaimedDateVar, NTimeManager::CurrentTime());
}

}  // namespace inn
