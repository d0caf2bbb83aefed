#pragma once

#include <string>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/Math.h"
#include "engine/platform/DateTime.h"

namespace framework {

enum class eDayPeriods { none, Sunrrise, Day, Night };

// One period of the day, or one block of it in an arranged day.
struct TimeManagementUI {
  eDayPeriods ownerPeriod = eDayPeriods::none;
  int blocksOnDay = 1;
  engine::Color periodColor{1, 1, 1, 1};
  engine::Color textColor{0, 0, 0, 1};
};

// How the game's day is divided: into blocks, which are its hours, and named periods of them.
class TimeConfiguration : public engine::DataAsset {
 public:
  int minuteDuration = 60;  // seconds
  int hourDurationInMinutes = 60;
  int dayDuration = 24;  // blocks
  std::vector<std::string> dayPeriodNames{"Day", "Night"};
  std::vector<TimeManagementUI> colorByPeriod;  // in the order of the day

  int BlockDuration() const { return minuteDuration * hourDurationInMinutes; }
  // 0 for a period that the day has not.
  int GetBlocksPerPeriod(eDayPeriods period) const;
  eDayPeriods GetPeriobByBlockIndex(int block) const;
  // One element for each block of the day; blocks of no period are grey.
  std::vector<TimeManagementUI> GetArrangedTimeDay() const;
  // The block of the day in which the moment lies.
  int GetCurrentTimePeriod(engine::DateTime reference) const;
};

}  // namespace framework
