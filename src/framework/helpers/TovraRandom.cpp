/*
 * Keeps blocks of random numbers whose seed, step count and last regeneration date are stored in
 * the preferences under the block's key. A block loads its record first, then Initialize seeds the
 * generator and draws a new seed if the period has run out. Each draw counts a step and writes the
 * record before it takes its number. A shared table owns the blocks by key.
 */
#include "framework/helpers/TovraRandom.h"

#include <map>
#include <stdexcept>

#include "engine/app/Platform.h"
#include "engine/core/GameRun.h"
#include "engine/core/Json.h"
#include "engine/platform/Log.h"
#include "engine/platform/TextForm.h"
#include "framework/time/NTimeManager.h"

namespace framework {

using engine::DateTime;
using engine::TimeSpan;

ENGINE_TYPE(RandomBlockData) {
  ENGINE_FIELDS(seed, lastStep, lastRegenerationDate);
}

namespace {

std::string PreferenceKey(const std::string& key) {
  return "RandomBlock_" + key;
}

// Nine digits, the first of which isn't 0.
int NewSeed() {
  int seed = engine::Random::Range(1, 10);
  // Each round appends a digit: 4, 47, 473. Nine digits still fit an int.
  for (int i = 0; i < 8; ++i) seed = seed * 10 + engine::Random::Range(0, 10);
  return seed;
}

}  // namespace

RandomBlock::RandomBlock(std::string key) : _key(std::move(key)) {
  std::string text = engine::Platform::Current().preferences.GetText(PreferenceKey(_key));
  try {
    _data = engine::json::FromFields<RandomBlockData>(text).value_or(RandomBlockData());
  } catch (const engine::json::Error& e) {
    engine::Log::Error("The random block {} can't be read and begins anew: {}", _key, e.what());
  }
  // The default date means never regenerated, which makes the first check draw a seed.
  if (_data.lastRegenerationDate.empty()) {
    _data.lastRegenerationDate = engine::ToText(DateTime());
  }
}

RandomBlock::RandomBlock(std::string key, TimeSpan period, bool& regenerated, bool checkEveryStep)
    : RandomBlock(std::move(key)) {
  Initialize(period, regenerated, checkEveryStep);
}

RandomBlock::RandomBlock(std::string key, const std::function<TimeSpan(DateTime)>& period,
                         bool& regenerated, bool checkEveryStep)
    : RandomBlock(std::move(key)) {
  // The delegated constructor has already loaded the record, so the last date is known here.
  Initialize(period(LastRegenerationDate()), regenerated, checkEveryStep);
}

RandomBlock::RandomBlock(std::string key, DateTime dateForRegeneration, bool& regenerated,
                         bool checkEveryStep)
    : RandomBlock(std::move(key)) {
  Initialize(dateForRegeneration - LastRegenerationDate(), regenerated, checkEveryStep);
}

void RandomBlock::Initialize(TimeSpan period, bool& regenerated, bool checkEveryStep) {
  _period = period;
  _checkEveryStep = checkEveryStep;
  _generator = SeededRandom(_data.seed);
  // Has to be asked before the check below, which moves the last date to the current time.
  regenerated = LeftTimeForRegeneration() == TimeSpan();
  CheckForRegeneration();
}

int RandomBlock::Next() {
  Step();
  return _generator.Next();
}

int RandomBlock::Next(int max) {
  Step();
  if (max < 0) throw std::invalid_argument("a random number below a negative one");
  return _generator.Next(max);
}

double RandomBlock::Value() {
  Step();
  return _generator.Value();
}

int RandomBlock::Range(int min, int max) {
  int64_t span = int64_t{max} - min;
  // A span too large for an int is passed as -1 so that Next throws. Range(5, 8) has a span of 3
  // and gives 5 to 7; Range(8, 5) gives -3 and throws too.
  return min + Next(span > INT32_MAX ? -1 : static_cast<int>(span));
}

void RandomBlock::Step() {
  // Must come before the counting, since a regeneration sets the step back to 0 and the coming
  // draw is then step 1 of the new seed.
  if (_checkEveryStep) CheckForRegeneration();
  ++_data.lastStep;
  Write();
}

void RandomBlock::SetSeedStep(int step) {
  _generator = SeededRandom(_data.seed);
  // Every kind of draw uses one generator number, so skipping that many restores the position:
  // after step 3 comes the fourth number.
  for (int i = 0; i < step; ++i) _generator.Next();
  _data.lastStep = std::max(step, 0);
  Write();
}

void RandomBlock::CheckForRegeneration() {
  if (LeftTimeForRegeneration() != TimeSpan()) return;
  _data = {NewSeed(), 0, engine::ToText(NTimeManager::CurrentTime())};
  _generator = SeededRandom(_data.seed);
  Write();
}

// Zero when a new seed is due, also when the clock was set back behind the last one.
TimeSpan RandomBlock::LeftTimeForRegeneration() const {
  DateTime last = LastRegenerationDate();
  DateTime now = NTimeManager::CurrentTime();
  if (last == DateTime() || last > now) return TimeSpan();
  // With the last date at 10:00 and a period of two hours, 30 minutes are left at 11:30 and none
  // from 12:00 on.
  return std::max(last + _period - now, TimeSpan());
}

DateTime RandomBlock::LastRegenerationDate() const {
  return engine::ParseDate(_data.lastRegenerationDate).value_or(DateTime());
}

void RandomBlock::SetLastRegenerationDate(DateTime date) {
  _data.lastRegenerationDate = engine::ToText(date);
  Write();
}

void RandomBlock::SetSeed(int seed) {
  // The running generator keeps its old sequence until SetSeedStep or Initialize builds one from
  // this seed.
  _data.seed = seed;
  Write();
}

void RandomBlock::Write() const {
  // While `_series` is above zero, changes stay in memory only.
  if (_series > 0) return;
  engine::Platform::Current().preferences.SetText(PreferenceKey(_key),
                                                  engine::json::ToFields(_data));
}

namespace {
struct Blocks {
  // The transparent comparison lets GetBlock search with a string_view without building a string.
  std::map<std::string, std::unique_ptr<RandomBlock>, std::less<>> byKey;
};
}  // namespace

RandomBlock* TovraRandom::GetBlock(std::string_view key) {
  auto& blocks = engine::State<Blocks>().byKey;
  auto it = blocks.find(key);
  return it == blocks.end() ? nullptr : it->second.get();
}

RandomBlock* TovraRandom::SetBlock(std::unique_ptr<RandomBlock> block) {
  auto& slot = engine::State<Blocks>().byKey[block->Key()];
  // Destroys any earlier block of the same key, so pointers that GetBlock gave out for it are no
  // longer valid.
  slot = std::move(block);
  return slot.get();
}

}  // namespace framework
