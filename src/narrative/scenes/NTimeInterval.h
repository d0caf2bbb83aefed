#pragma once

#include <string>
#include <vector>

#include "engine/platform/DateTime.h"
#include "framework/time/TimeConfiguration.h"
#include "toolkit/core/Ranges.h"

namespace narrative {

// A run of the blocks that a day is divided into, see `TimeConfiguration`; both ends included.
class NTimeIntervalElement {
 public:
  NTimeIntervalElement() = default;
  explicit NTimeIntervalElement(toolkit::IntRange range) : executionRange(range) {}

  const toolkit::IntRange& ExecutionRange() const { return executionRange; }
  bool HasBlockInRange(int block) const { return executionRange.InRange(block); }
  std::vector<int> GetBlocks() const;
  // Each period once, in the order of the blocks.
  std::vector<framework::eDayPeriods> GetBelongPeriods() const;
  // "Day: 3 (6-9)".
  std::string ToString() const;

 private:
  ENGINE_DESCRIBED(NTimeIntervalElement);
  toolkit::IntRange executionRange;
};

// The blocks of the day at which something is there. Without any it never is.
class NTimeInterval {
 public:
  NTimeInterval() = default;
  explicit NTimeInterval(std::vector<NTimeIntervalElement> elements)
      : intervals(std::move(elements)) {}

  const std::vector<NTimeIntervalElement>& Intervals() const { return intervals; }
  bool TimeInRange(engine::DateTime date) const;
  bool BlockInRange(int block) const;
  std::vector<int> GetAllBlocks() const;
  // Joins neighbouring blocks anew.
  void SetBlockState(int block, bool on);

 private:
  ENGINE_DESCRIBED(NTimeInterval);
  std::vector<NTimeIntervalElement> intervals;
};

}  // namespace narrative
