/*
 * Answers which period a block of the game's day belongs to and which block a moment falls in.
 * Periods have no stored start: each begins where the one before it in colorByPeriod ends, so the
 * order of that list matters.
 */
#include "framework/time/TimeConfiguration.h"

#include <algorithm>
#include <cmath>

namespace framework {

ENGINE_ENUM(eDayPeriods, none, Sunrrise, Day, Night);

ENGINE_TYPE(TimeManagementUI) {
  ENGINE_FIELDS(ownerPeriod, periodColor, textColor, blocksOnDay);
}

ENGINE_TYPE(TimeConfiguration) {
  ENGINE_FIELDS(minuteDuration, hourDurationInMinutes, dayDuration, dayPeriodNames, colorByPeriod);
}

int TimeConfiguration::GetBlocksPerPeriod(eDayPeriods period) const {
  auto it = std::ranges::find(colorByPeriod, period, &TimeManagementUI::ownerPeriod);
  return it == colorByPeriod.end() ? 0 : it->blocksOnDay;
}

eDayPeriods TimeConfiguration::GetPeriobByBlockIndex(int block) const {
  if (block < 0 || block > dayDuration) return eDayPeriods::none;
  int end = 0;
  for (const TimeManagementUI& period : colorByPeriod) {
    // Periods of 6, 12 and 6 blocks end at 6, 18 and 24, so block 7 lies in the second. Negative
    // lengths count as 0.
    end += std::max(period.blocksOnDay, 0);
    if (block < end) return period.ownerPeriod;
  }
  return eDayPeriods::none;
}

std::vector<TimeManagementUI> TimeConfiguration::GetArrangedTimeDay() const {
  std::vector<TimeManagementUI> day;
  for (const TimeManagementUI& period : colorByPeriod) {
    day.insert(day.end(), static_cast<size_t>(std::max(period.blocksOnDay, 0)), period);
  }
  TimeManagementUI filler;
  filler.textColor = {0.5f, 0.5f, 0.5f, 1};
  // The larger size is taken so that periods longer than the day are not cut off; 10 blocks in a
  // day of 24 get 14 fillers.
  day.resize(std::max(day.size(), static_cast<size_t>(std::max(dayDuration, 0))), filler);
  return day;
}

int TimeConfiguration::GetCurrentTimePeriod(engine::DateTime reference) const {
  double minutes = (reference - engine::DateTime(2000, 1, 1)).TotalMinutes();
  // With 60-minute hours and 24 blocks, 2000-01-02 01:30 is 1530 minutes, 25 full blocks, and so
  // block 1. The lower limits of 1 prevent a division by zero.
  auto blocks = static_cast<int64_t>(minutes / std::max(hourDurationInMinutes, 1));
  return static_cast<int>(blocks % std::max(dayDuration, 1));
}

}  // namespace framework
