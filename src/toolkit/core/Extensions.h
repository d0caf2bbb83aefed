#pragma once

#include <string>
#include <string_view>

#include "engine/core/Math.h"
#include "engine/core/Ref.h"
#include "engine/platform/DateTime.h"

// How the game shows amounts and countdowns, and small helpers used everywhere.
namespace toolkit::Extensions {

// "9999.5", "12.35k", "1.23M", "2.5B".
std::string DisplayNumber(double number);
// The two largest units that count: "01d:05h", "03h:04m", "00m:42s".
std::string DisplayTime(engine::TimeSpan timeSpan, std::string_view days, std::string_view hours,
                        std::string_view minutes, std::string_view seconds);
// With the units of the player's language.
std::string DisplayTimeStandard(engine::TimeSpan timeSpan);

bool IsApproximatedTo(engine::Vec3 origin, engine::Vec3 target, float tolerance);
bool IsApproximatedTo(engine::Vec2 origin, engine::Vec2 target, float tolerance);

// `t` is kept within 0..1.
double Lerp(double a, double b, float t);
double Clamp(double value, double min, double max);

// The object, or none once it is destroyed.
template <class T>
T* NullCheck(const engine::Ref<T>& object) {
  return object.Get();
}

}  // namespace toolkit::Extensions
