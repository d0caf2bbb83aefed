/*
 * Turns amounts and time spans into short texts and adds small helpers for comparing and limiting
 * values. DisplayTimeStandard only supplies localized units to DisplayTime, and the Vec3
 * comparison leaves x and y to the Vec2 one.
 */
#include "toolkit/core/Extensions.h"

#include <algorithm>
#include <cmath>

#include "engine/platform/TextForm.h"
#include "framework/texts/Localization.h"

namespace toolkit::Extensions {

std::string DisplayNumber(double number) {
  // Limits are tested from the largest down. Thousands are shortened only from 10000 on, so 9999.5
  // stays whole. Negative numbers pass none of the tests and are written out in full.
  if (number >= 1e9) return engine::FormatNumber(number / 1e9, "0.##B");
  if (number >= 1e6) return engine::FormatNumber(number / 1e6, "0.##M");
  if (number >= 1e4) return engine::FormatNumber(number / 1e3, "0.##k");
  return engine::FormatNumber(number, "0.##");
}

std::string DisplayTime(engine::TimeSpan timeSpan, std::string_view days, std::string_view hours,
                        std::string_view minutes, std::string_view seconds) {
  auto show = [](int first, std::string_view firstUnit, int second, std::string_view secondUnit) {
    return engine::Format("{0:00}{1}:{2:00}{3}", first, firstUnit, second, secondUnit);
  };
  // Smaller units are cut off, not rounded: 26 hours and 50 minutes show as 1 day and 2 hours.
  if (timeSpan.Days() >= 1) return show(timeSpan.Days(), days, timeSpan.Hours(), hours);
  if (timeSpan.Hours() >= 1) return show(timeSpan.Hours(), hours, timeSpan.Minutes(), minutes);
  return show(timeSpan.Minutes(), minutes, timeSpan.Seconds(), seconds);
}

std::string DisplayTimeStandard(engine::TimeSpan timeSpan) {
  using framework::Localization;
  return DisplayTime(timeSpan, Localization::Get("AbbreviationDay"),
                     Localization::Get("AbbreviationHour"), Localization::Get("AbbreviationMinute"),
                     Localization::Get("AbbreviationSecond"));
}

bool IsApproximatedTo(engine::Vec3 origin, engine::Vec3 target, float tolerance) {
  // The explicit Vec2 selects the two-dimensional overload.
  return IsApproximatedTo(engine::Vec2{origin.x, origin.y}, {target.x, target.y}, tolerance) &&
         std::abs(origin.z - target.z) < tolerance;
}

bool IsApproximatedTo(engine::Vec2 origin, engine::Vec2 target, float tolerance) {
  // Each axis is judged alone: differences of 0.9 and 0.9 pass a tolerance of 1. The comparison is
  // strict, so a tolerance of 0 fails even for equal points.
  return std::abs(origin.x - target.x) < tolerance && std::abs(origin.y - target.y) < tolerance;
}

double Lerp(double a, double b, float t) {
  // Going from 10 to 20, a `t` of 1.5 counts as 1 and gives 20.
  return a + (b - a) * static_cast<double>(std::clamp(t, 0.0f, 1.0f));
}

double Clamp(double value, double min, double max) {
  // The low limit is tested first, so with limits of 10 and 0 a value of 5 becomes 10.
  return value < min ? min : value > max ? max : value;
}

}  // namespace toolkit::Extensions
