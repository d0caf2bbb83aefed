/*
 * Runs a clock on the device's local time until a time server's answer replaces it. Init picks a
 * server, NetTime exchanges one UDP packet with it and ReadReply decodes the answer, which is
 * stored as local time in a state that all the functions share. From then on the stored time moves
 * only by the frame times that UpdateCache adds, so that has to run each frame. A simulated date
 * outranks both sources in Now and stands still.
 */
#include "framework/time/CastleTime.h"

#include <netdb.h>
#include <sys/socket.h>
#include <unistd.h>

#include <array>
#include <cerrno>
#include <cmath>
#include <memory>

#include "engine/app/Platform.h"
#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"

namespace framework {

using engine::DateTime;
using engine::TimeSpan;

namespace {

constexpr const char* kPoolServer = "pool.ntp.org";
constexpr const char* kGoogleServer = "time.google.com";
constexpr size_t kPacketSize = 48;
constexpr unsigned char kClientRequest = 0x1B;  // version 3, mode 3

struct CastleTimeState {
  std::optional<DateTime> simulated;
  DateTime cached;
  bool isInitialized = false;
  float tryInitTimer = 0;
  int failNum = 0;
};

CastleTimeState& Clock() {
  return engine::State<CastleTimeState>();
}

DateTime DeviceTime() {
  return engine::Platform::Current().clock->LocalNow();
}

int DayNumber(DateTime date) {
  // Rounds down, not towards zero, so that noon on 1899-12-29 (-0.5) is day -1 and does not share
  // day 0 with the date after it.
  return static_cast<int>(std::floor((date - DateTime(1899, 12, 30)).TotalDays()));
}

// Owns the handle, so that each return from Exchange closes it. It can't be copied, because two
// owners would close the same handle twice; a negative handle is a failed open and is left alone.
class Socket {
 public:
  explicit Socket(int handle) : _handle(handle) {}
  ~Socket() {
    if (_handle >= 0) close(_handle);
  }
  Socket(const Socket&) = delete;
  operator int() const { return _handle; }

 private:
  int _handle;
};

// Sends the request and waits at most a second for the reply; its length, or -1.
ssize_t Exchange(const std::string& server, std::array<unsigned char, kPacketSize>& packet) {
  addrinfo hints{};
  hints.ai_family = AF_INET;
  hints.ai_socktype = SOCK_DGRAM;
  addrinfo* found = nullptr;
  if (getaddrinfo(server.c_str(), "123", &hints, &found) != 0) return -1;
  std::unique_ptr<addrinfo, decltype(&freeaddrinfo)> address(found, freeaddrinfo);
  Socket socket(::socket(AF_INET, SOCK_DGRAM, 0));
  timeval patience{1, 0};
  // Connecting a datagram socket sends nothing; it fixes the peer, so that send and recv need no
  // address and packets from other senders are not delivered.
  if (socket < 0 || connect(socket, address->ai_addr, address->ai_addrlen) != 0 ||
      setsockopt(socket, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof(patience)) != 0 ||
      send(socket, packet.data(), packet.size(), 0) < 0) {
    return -1;
  }
  // The reply overwrites the request in the same buffer; a timeout gives -1.
  return recv(socket, packet.data(), packet.size(), 0);
}

}  // namespace

DateTime CastleTime::Now() {
  return Clock().simulated.value_or(CurrentTime());
}

DateTime CastleTime::CurrentTime() {
  return Clock().isInitialized ? Clock().cached : DeviceTime();
}

int CastleTime::Today() {
  return DayNumber(CurrentTime());
}
int CastleTime::Day() {
  // At 07:59 on the 5th this still gives the number of the 4th. Unlike Today, it follows a
  // simulated date.
  return DayNumber(Now().AddHours(-8));
}

void CastleTime::SetSimulatedTime(DateTime date) {
  Clock().simulated = date;
}

void CastleTime::Init() {
  CastleTimeState& clock = Clock();
  // NetTime counts each failure, so the servers take turns: Google at 0 failures, the pool at 1,
  // Google again at 2.
  double time = clock.failNum % 2 == 0 ? GoogleTime() : NtpTime();
  clock.isInitialized = time >= 0;
  if (clock.isInitialized) {
    engine::Log::Info("Time pulled from the internet!");
    // The server's time is UTC; the offset makes it local, like the device time it stands in for.
    clock.cached = DateTime(1900, 1, 1) + TimeSpan::FromMilliseconds(time) +
                   engine::Platform::Current().clock->LocalOffset();
  } else {
    clock.cached = DeviceTime();
  }
}

void CastleTime::UpdateCache() {
  CastleTimeState& clock = Clock();
  float delta = engine::Time::Delta();
  clock.cached = clock.cached + TimeSpan::FromSeconds(delta);
  if (clock.isInitialized) return;
  clock.tryInitTimer += delta;
  if (clock.tryInitTimer <= 1) return;
  // Taking off one second instead of resetting keeps the remainder: at 1.02 the timer goes on from
  // 0.02.
  clock.tryInitTimer -= 1;
  Init();
}

double CastleTime::NetTime(const std::string& server) {
  std::array<unsigned char, kPacketSize> packet{kClientRequest};
  // Cleared so that the number logged below is not left over from an earlier call.
  errno = 0;
  ssize_t length = Exchange(server, packet);
  int year = engine::Platform::Current().clock->UtcNow().Year();
  // A failure's -1 becomes an empty reply, which ReadReply refuses; cast directly, it would claim
  // a huge span.
  auto time = ReadReply({packet.data(), static_cast<size_t>(std::max<ssize_t>(length, 0))}, year);
  if (time) {
    engine::Log::Info("Time pulled from " + server);
    return *time;
  }
  engine::Log::Info("Could not get " + server + " time");
  engine::Log::Info(engine::ToText(errno));
  ++Clock().failNum;
  return -1;
}

double CastleTime::NtpTime() {
  return NetTime(kPoolServer);
}
double CastleTime::GoogleTime() {
  return NetTime(kGoogleServer);
}

std::optional<double> CastleTime::ReadReply(std::span<const unsigned char> reply, int yearNow) {
  constexpr int kServerMode = 4;
  constexpr uint64_t kEra = uint64_t{1} << 32;  // the seconds start at 0 again in 2036
  // The low three bits of the first byte are the mode. A client's request, 0x1B, has mode 3 there
  // and is refused like a reply that is too short.
  if (reply.size() < kPacketSize || (reply[0] & 7) != kServerMode) return std::nullopt;
  auto number = [&](size_t at) {
    uint64_t value = 0;
    // The bytes come highest first: 0, 0, 1, 2 make 258.
    for (size_t i = at; i < at + 4; ++i) value = value << 8 | reply[i];
    return value;
  };
  uint64_t seconds = number(40);
  uint64_t fraction = number(44);
  if (seconds == 0 && fraction == 0) return std::nullopt;
  // From 2036 on, a count in the lower half belongs to the new era: 100 becomes 4294967396. A
  // count in the upper half still belongs to the old one.
  if (yearNow >= 2036 && seconds < kEra / 2) seconds += kEra;
  // The fraction is in units of 1/2^32 second: 0x80000000 gives 500 milliseconds.
  return static_cast<double>(seconds * 1000 + (fraction * 1000 >> 32));
}

}  // namespace framework
