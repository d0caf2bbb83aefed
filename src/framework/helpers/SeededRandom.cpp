/*
 * Turns a seed into a repeatable sequence. The constructor fills and mixes slots 1 to 55 of the
 * table, leaving slot 0 unused; each draw then moves two cursors round it and overwrites one slot
 * with the difference it returns.
 */
#include "framework/helpers/SeededRandom.h"

#include <cstdlib>

namespace framework {

namespace {
// Wraps round, as the seeding of many seeds does.
int32_t Difference(int32_t a, int32_t b) {
  return static_cast<int32_t>(static_cast<uint32_t>(a) - static_cast<uint32_t>(b));
}
}  // namespace

SeededRandom::SeededRandom(int32_t seed) {
  // The absolute value of INT32_MIN doesn't fit an int32_t, hence the special case. A seed and its
  // negative give the same sequence.
  int32_t last = Difference(161803398, seed == INT32_MIN ? kMax : std::abs(seed));
  int32_t value = 1;
  _lags[55] = last;
  for (size_t i = 1; i < 55; ++i) {
    // 21 and 55 share no factor, so slots 1 to 54 are filled once each: 21, 42, 8 and so on.
    size_t at = 21 * i % 55;
    _lags[at] = value;
    value = Difference(last, value);
    if (value < 0) value += kMax;
    last = _lags[at];
  }
  for (int round = 0; round < 4; ++round) {
    for (size_t i = 1; i < 56; ++i) {
      _lags[i] = Difference(_lags[i], _lags[1 + (i + 30) % 55]);
      if (_lags[i] < 0) _lags[i] += kMax;
    }
  }
}

int32_t SeededRandom::Next() {
  if (++_next == 56) _next = 1;
  if (++_other == 56) _other = 1;
  int32_t& lag = _lags[static_cast<size_t>(_next)];
  lag = Difference(lag, _lags[static_cast<size_t>(_other)]);
  // A result of kMax would make Value() reach 1.
  if (lag == kMax) --lag;
  if (lag < 0) lag += kMax;
  return lag;
}

}  // namespace framework
