#pragma once

#include <string>
#include <string_view>

#include "engine/platform/DateTime.h"

namespace framework {

// Small helpers over the game clock.
class TimerUtils {
 public:
  // What is left, in its two largest units: "1d 2h", "2h 0m", "0m 7s"; empty below a second.
  // The numbers are written by the pattern that the text `formatKey` holds, or plainly without one.
  static std::string GetRaminingTimeForSpan(engine::TimeSpan left, std::string_view formatKey = {});

  static bool TimeHasPassed(engine::DateTime target);
  // Negative once passed.
  static engine::TimeSpan TimeUntil(engine::DateTime target);
  // The share that has passed: 0 at the start, 100 at the end, more after it.
  static double GetPercentageRemainingTime(engine::DateTime start, engine::DateTime end);
};

}  // namespace framework
