#pragma once

#include <optional>
#include <span>
#include <string>

#include "engine/platform/DateTime.h"

namespace framework {

// The clock under the game clock: the device's local time, unless it was set or fetched from a time
// server. The game itself does neither. Main thread only.
class CastleTime {
 public:
  static engine::DateTime Now();
  // As `Now`, but never the simulated time.
  static engine::DateTime CurrentTime();
  // The number of the day, from 1899-12-30 on.
  static int Today();
  // As `Today`, for a day that begins at eight in the morning.
  static int Day();
  static void SetSimulatedTime(engine::DateTime date);

  // Asks a time server once, which may take a second. `UpdateCache`, called each frame, lets the
  // fetched time go on and asks again each second until a server answers.
  static void Init();
  static void UpdateCache();

  // Milliseconds since 1900 in UTC, or -1.
  static double NetTime(const std::string& server);
  static double NtpTime();
  static double GoogleTime();
  // The same from a server's reply; none for one that tells no time.
  static std::optional<double> ReadReply(std::span<const unsigned char> reply, int yearNow);
};

}  // namespace framework
