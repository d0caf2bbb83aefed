/*
 * Turns time spans into localised countdown text and measures moments against
 * NTimeManager::CurrentTime(). The clock is read afresh in each call, so two calls in a row may
 * see different times. The text is joined from separately localised pieces; the caller's pattern
 * shapes only its numbers.
 */
#include "framework/time/TimerUtils.h"

#include "engine/platform/TextForm.h"
#include "framework/texts/Localization.h"
#include "framework/time/NTimeManager.h"

namespace framework {

using engine::DateTime;
using engine::TimeSpan;

std::string TimerUtils::GetRaminingTimeForSpan(TimeSpan left, std::string_view formatKey) {
  // Negative spans, such as TimeUntil gives for a passed target, end here too, so the branches
  // below see only positive ones.
  if (left.TotalSeconds() < 1) return "";
  auto localize = [](std::string_view key) { return Localization::Get(key); };
  std::string format = formatKey.empty() ? "" : localize(formatKey);
  auto number = [&](int value) {
    return format.empty() ? engine::ToText(value) : engine::FormatNumber(value, format);
  };
  std::string text = localize("General_TimerPrefix");
  // Smaller units are cut off, not rounded: 90,061 seconds show 1 day and 1 hour, without the
  // minute and the second.
  if (left.Days() >= 1) {
    return text + number(left.Days()) + localize("General_ShortDays") +
           localize("General_SeparatorJapan") + number(left.Hours()) +
           localize("General_ShortHours") + localize("General_SeparatorBlank");
  }
  if (left.Hours() >= 1) {
    return text + number(left.Hours()) + localize("General_ShortHours") +
           localize("General_Separator") + number(left.Minutes()) +
           localize("General_ShortMinutes");
  }
  return text + number(left.Minutes()) + localize("General_ShortMinutes") +
         localize("General_Separator") + number(left.Seconds()) + localize("General_ShortSeconds");
}

bool TimerUtils::TimeHasPassed(DateTime target) {
  return target <= NTimeManager::CurrentTime();
}

TimeSpan TimerUtils::TimeUntil(DateTime target) {
  return target - NTimeManager::CurrentTime();
}

double TimerUtils::GetPercentageRemainingTime(DateTime start, DateTime end) {
  double whole = (end - start).TotalMilliseconds();
  double passed = (NTimeManager::CurrentTime() - start).TotalMilliseconds();
  // A span without length is over once it has begun.
  if (whole == 0) return passed < 0 ? 0 : 100;
  // Not clamped: 10 minutes into a span of 40 give 25, and a moment before the start gives a
  // negative number.
  return passed / whole * 100;
}

}  // namespace framework
