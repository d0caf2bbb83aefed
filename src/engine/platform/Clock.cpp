/*
 * Reads the system's clocks: one for the date, one for measuring time.
 */
#include "engine/platform/Clock.h"

#include <chrono>
#include <ctime>

namespace engine {

DateTime SystemClock::UtcNow() const {
  using Ticks = std::chrono::duration<int64_t, std::ratio<1, TimeSpan::kTicksPerSecond>>;
  auto now = std::chrono::system_clock::now().time_since_epoch();
  // system_clock counts from the Unix epoch, here converted to ticks.
  return DateTime::FromUnixSeconds(0).AddTicks(std::chrono::duration_cast<Ticks>(now).count());
}

TimeSpan SystemClock::LocalOffset() const {
  std::time_t now = std::time(nullptr);
  std::tm local{};
  // Fills our own struct, where localtime would share one between calls.
  localtime_r(&now, &local);
  return TimeSpan(0, 0, 0, local.tm_gmtoff);
}

double SystemClock::Seconds() const {
  return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

}  // namespace engine
