#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/platform/DateTime.h"

namespace framework {

// Small helpers over the game clock.
class TimerUtils {
 public:
  // What is left, in its two largest units: "1d 2h", "2h 0m", "0m 7s"; empty below a second.
  // `localize` gives the text of a key. The numbers are written by the pattern that `formatKey`
  // names, or plainly when it is empty.
  static std::string GetRaminingTimeForSpan(
      engine::TimeSpan left, std::string_view formatKey,
      const std::function<std::string(std::string_view)>& localize);

  static bool TimeHasPassed(engine::DateTime target);
  // Negative once passed.
  static engine::TimeSpan TimeUntil(engine::DateTime target);
  // The share that has passed: 0 at the start, 100 at the end, more after it.
  static double GetPercentageRemainingTime(engine::DateTime start, engine::DateTime end);
};

}  // namespace framework
