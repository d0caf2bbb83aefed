#include "engine/platform/Rounding.h"

#include <cmath>
#include <limits>

namespace engine {

namespace {

template <class T>
T Truncate(double value) {
  if (std::isnan(value)) return 0;
  // The upper limit plus one is exact in a double; the limit itself may not be.
  constexpr double kEnd = -static_cast<double>(std::numeric_limits<T>::min());
  if (value >= kEnd) return std::numeric_limits<T>::max();
  if (value <= -kEnd) return std::numeric_limits<T>::min();
  return static_cast<T>(value);
}

double RoundWhole(double value) {
  double low = std::floor(value);
  double rest = value - low;
  bool up = rest > 0.5 || (rest == 0.5 && std::fmod(low, 2) != 0);
  return std::copysign(up ? low + 1 : low, value);
}

}  // namespace

double RoundHalfEven(double value, int digits) {
  // From 2^52 on a double has no decimals.
  if (!(std::fabs(value) < 4503599627370496.0)) return value;
  if (digits <= 0) return RoundWhole(value);
  double scale = std::pow(10.0, digits);
  double scaled = value * scale;
  return std::fabs(scaled) < 4503599627370496.0 ? RoundWhole(scaled) / scale : value;
}

int32_t TruncateToInt(double value) {
  return Truncate<int32_t>(value);
}
int64_t TruncateToInt64(double value) {
  return Truncate<int64_t>(value);
}

}  // namespace engine
