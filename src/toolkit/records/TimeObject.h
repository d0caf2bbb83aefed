#pragma once

#include "engine/platform/DateTime.h"

namespace toolkit {

// The numbers are stored.
enum class TimeObjectType { Miliseconds, Seconds, Minutes, Hours, Days };

// An authored length of time.
struct TimeObject {
  double value = 0;
  TimeObjectType type = TimeObjectType::Miliseconds;

  // To the nearest millisecond. Throws std::overflow_error for what no span can hold.
  engine::TimeSpan TimeSpan() const;
  operator engine::TimeSpan() const { return TimeSpan(); }
};

}  // namespace toolkit
