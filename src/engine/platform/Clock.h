#pragma once

#include <atomic>

#include "engine/platform/DateTime.h"

namespace engine {

// Where the game gets its time. Callable from any thread.
class Clock {
 public:
  virtual ~Clock() = default;

  virtual DateTime UtcNow() const = 0;
  // What the device adds to UTC at this moment, daylight saving included.
  virtual TimeSpan LocalOffset() const = 0;
  // Seconds since some fixed moment; never goes back, whatever happens to the date.
  virtual double Seconds() const = 0;

  DateTime LocalNow() const { return UtcNow() + LocalOffset(); }
};

class SystemClock : public Clock {
 public:
  DateTime UtcNow() const override;
  TimeSpan LocalOffset() const override;
  double Seconds() const override;
};

// Stands still until moved.
class ManualClock : public Clock {
 public:
  explicit ManualClock(DateTime utc = DateTime(2026, 1, 1)) : _utc(utc.Ticks()) {}

  DateTime UtcNow() const override { return DateTime(_utc); }
  TimeSpan LocalOffset() const override { return TimeSpan(_offset); }
  double Seconds() const override { return TimeSpan(_elapsed).TotalSeconds(); }

  void Advance(TimeSpan span) {
    _utc = (UtcNow() + span).Ticks();
    _elapsed += span.Ticks();
  }
  void Advance(double seconds) { Advance(TimeSpan::FromSeconds(seconds)); }
  // Changes the date alone, as a player does in the device's settings.
  void SetUtcNow(DateTime utc) { _utc = utc.Ticks(); }
  void SetLocalOffset(TimeSpan offset) { _offset = offset.Ticks(); }

 private:
  std::atomic<int64_t> _utc;
  std::atomic<int64_t> _offset = 0;
  std::atomic<int64_t> _elapsed = 0;
};

}  // namespace engine
