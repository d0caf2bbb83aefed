/*
 * Answers which blocks of the day an interval covers, and lets single blocks be switched. An
 * interval is a list of inclusive runs; questions about a time are first turned into a block
 * number through the time configuration and then put to each run. Editing goes the other way: runs
 * are spread out into blocks, changed, and folded into runs again.
 */
#include "narrative/scenes/NTimeInterval.h"

#include <algorithm>

#include "engine/platform/TextForm.h"
#include "framework/time/NTimeManager.h"

namespace narrative {

using framework::eDayPeriods;
using framework::NTimeManager;
using framework::TimeConfiguration;

std::vector<int> NTimeIntervalElement::GetBlocks() const {
  std::vector<int> blocks;
  // Inclusive at the end: 6 to 9 gives 6, 7, 8, 9. A start beyond the end gives an empty list.
  for (int block = executionRange.start; block <= executionRange.end; ++block) {
    blocks.push_back(block);
  }
  return blocks;
}

std::vector<eDayPeriods> NTimeIntervalElement::GetBelongPeriods() const {
  std::vector<eDayPeriods> periods;
  const TimeConfiguration* config = NTimeManager::Config();
  for (int block : GetBlocks()) {
    // Without a configuration each block counts as `none`, so a run that has blocks yields that
    // one entry.
    eDayPeriods period = config ? config->GetPeriobByBlockIndex(block) : eDayPeriods::none;
    if (!std::ranges::count(periods, period)) periods.push_back(period);
  }
  return periods;
}

std::string NTimeIntervalElement::ToString() const {
  std::string periods;
  for (eDayPeriods period : GetBelongPeriods()) {
    periods += (periods.empty() ? "" : ", ") + engine::EnumName(period);
  }
  return engine::Format("{0}: {1} ({2}-{3})", periods, executionRange.Lenght(),
                        executionRange.start, executionRange.end);
}

bool NTimeInterval::TimeInRange(engine::DateTime date) const {
  const TimeConfiguration* config = NTimeManager::Config();
  // Both values are divisors below, so zero has to be refused here; the time then counts as out of
  // range.
  if (!config || config->BlockDuration() <= 0 || config->dayDuration <= 0) return false;
  auto seconds = static_cast<int>(static_cast<float>(date.TimeOfDay().TotalSeconds()));
  // The remainder lets the blocks start over within a calendar day. With blocks of 100 seconds and
  // 24 of them, second 5000 is block 50, and 50 % 24 is 2.
  return BlockInRange(seconds / config->BlockDuration() % config->dayDuration);
}

bool NTimeInterval::BlockInRange(int block) const {
  return std::ranges::any_of(intervals, [block](const NTimeIntervalElement& element) {
    return element.HasBlockInRange(block);
  });
}

std::vector<int> NTimeInterval::GetAllBlocks() const {
  std::vector<int> all;
  for (const NTimeIntervalElement& element : intervals) {
    std::vector<int> blocks = element.GetBlocks();
    all.insert(all.end(), blocks.begin(), blocks.end());
  }
  return all;
}

void NTimeInterval::SetBlockState(int block, bool on) {
  std::vector<int> blocks = GetAllBlocks();
  if (on) {
    blocks.push_back(block);
  } else if (auto found = std::ranges::find(blocks, block); found != blocks.end()) {
    blocks.erase(found);
  }
  // The loop below compares neighbours only, so the blocks must be in ascending order; an appended
  // one may belong further ahead.
  std::ranges::sort(blocks);
  intervals.clear();
  for (size_t i = 0, first = 0; i < blocks.size(); ++i) {
    // A run goes on while the next block is one higher. With 10 switched off in 8 to 11, the
    // blocks 8, 9, 11 become [8, 9] and [11, 11]. The size check closes the last run.
    if (i + 1 < blocks.size() && blocks[i + 1] == blocks[i] + 1) continue;
    intervals.emplace_back(toolkit::IntRange{blocks[first], blocks[i]});
    first = i + 1;
  }
}

// Authored as [8, 17], its first and its last block.
ENGINE_TYPE(NTimeIntervalElement) {
  ENGINE_FIELDS(executionRange);
}
ENGINE_TYPE(NTimeInterval) {
  ENGINE_FIELDS(intervals);
  type.FromList();
}

}  // namespace narrative
