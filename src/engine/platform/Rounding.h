#pragma once

#include <cstdint>

namespace engine {

// To the nearest whole number, or to `digits` decimals, ties to the even one.
double RoundHalfEven(double value, int digits = 0);

// Cuts the decimals off. Out of range gives the nearest limit, not-a-number gives 0.
int32_t TruncateToInt(double value);
int64_t TruncateToInt64(double value);

}  // namespace engine
