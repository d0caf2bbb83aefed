/*
 * Turns an authored number and its unit into a time span, by way of whole milliseconds.
 */
#include "toolkit/records/TimeObject.h"

#include <cmath>
#include <stdexcept>

#include "engine/core/Type.h"

namespace toolkit {

ENGINE_ENUM(TimeObjectType, Miliseconds, Seconds, Minutes, Hours, Days);

engine::TimeSpan TimeObject::TimeSpan() const {
  // Indexed by the enum's number, so both must keep the same order: 1.5 Minutes gives 90,000.
  constexpr double kMilliseconds[] = {1, 1000, 60'000, 3'600'000, 86'400'000};
  size_t unit = static_cast<size_t>(type);
  if (unit >= std::size(kMilliseconds)) return {};
  double milliseconds = std::round(value * kMilliseconds[unit]);
  constexpr double kLimit = 9223372036854775807.0 / engine::TimeSpan::kTicksPerMillisecond;
  // Written as a negation so that NaN, which fails every comparison, throws too.
  if (!(std::abs(milliseconds) < kLimit)) throw std::overflow_error("No time span is that long");
  return engine::TimeSpan(static_cast<int64_t>(milliseconds) *
                          engine::TimeSpan::kTicksPerMillisecond);
}

ENGINE_TYPE(TimeObject) {
  ENGINE_FIELDS(value, type);
}

}  // namespace toolkit
