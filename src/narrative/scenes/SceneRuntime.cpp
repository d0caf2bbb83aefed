/*
 * Runs two things that scenes have in common. The first is the random block from which the hour's
 * activities are drawn: checking it may bring a new seed, and then the saved data of each scene is
 * reset. The second is the activity that replaces the others: its id and end flag are stored as
 * JSON, and the activity found for them is cached until the save epoch changes or something new is
 * stored.
 */
#include "narrative/scenes/SceneRuntime.h"

#include "engine/core/Json.h"
#include "framework/helpers/TovraRandom.h"
#include "framework/save/PersistentVariable.h"
#include "framework/time/NTimeManager.h"
#include "narrative/scenes/NActivityDatabase.h"
#include "narrative/scenes/SaveEpoch.h"

namespace narrative {

using engine::DateTime;
using engine::TimeSpan;
using framework::NTimeManager;
using framework::RandomBlock;
using framework::TovraRandom;
using Runtime = NSceneController::RuntimeData;

// --- The hour's chance --------------------------------------------------------------------------

namespace {

struct Seed {
  bool initialized = false;
  bool changedInLastLoad = false;
};
Seed& TheSeed() {
  return engine::State<Seed>();
}

// Up to the next full hour.
TimeSpan TimeBetween(DateTime last) {
  // At 14:20:30 this is one hour less 20 minutes and 30 seconds, so 39:30, which leads to
  // 15:00:00. On the full hour it is a whole hour.
  return TimeSpan(0, 1, -last.Minute(), -last.Second());
}

}  // namespace

bool Runtime::Initialized() {
  return TheSeed().initialized;
}
bool Runtime::SeedChangedInLastLoad() {
  return TheSeed().changedInLastLoad;
}

void Runtime::Initialize() {
  TheSeed().initialized = true;
  CheckForSeedRegeneration(false);
}

void Runtime::CheckForSeedRegeneration(bool forceReload) {
  // A reference into the shared state, so SeedChangedInLastLoad() later reports what this check
  // found.
  bool& changed = TheSeed().changedInLastLoad;
  std::function<TimeSpan(DateTime)> period = TimeBetween;
  // A period of no length leaves nothing to wait for, whatever the time of the last seed.
  if (forceReload) period = [](DateTime) { return TimeSpan(); };
  TovraRandom::SetBlock(std::make_unique<RandomBlock>(ActivitiesRandomBlockKey, period, changed));
  if (!changed) return;
  // The flag is passed on: a forced reload also drops the priorities that an hourly change may
  // keep.
  for (NSceneData* scene : NActivityDatabase::Scenes()) scene->RuntimeData().ResetData(forceReload);
}

int Runtime::GenerationSeed() {
  RandomBlock* block = TovraRandom::GetBlock(ActivitiesRandomBlockKey);
  return block ? block->Seed() : 0;
}
TimeSpan Runtime::LeftTimeForGeneration() {
  RandomBlock* block = TovraRandom::GetBlock(ActivitiesRandomBlockKey);
  return block ? block->LeftTimeForRegeneration() : TimeSpan();
}

// --- The last selection -------------------------------------------------------------------------

Runtime::State& Runtime::State::Current() {
  return engine::State<State>();
}
const FilteredActivitiesResult* Runtime::State::GetFilterResult(FilterType type) const {
  auto found = filterResults.find(type);
  // Points into the map, so it holds only as long as that entry does.
  return found == filterResults.end() ? nullptr : &found->second;
}

// --- The one that takes the place of everything -------------------------------------------------

namespace {

using Wait = Runtime::OverwrittenWaitActivity;

struct Waiting {
  framework::PersistentVariable<std::string> stored{"13c909a4-f0b4-4aae-a309-578f4bbc4972",
                                                    "Activities", "OverwrittenWaitActivity", ""};
  engine::Ref<NActivityData> activity;
  int epoch = 0;  // 0: must be read

  void Store(const Wait::Data& data) {
    stored.SetValue(engine::json::ToFields(data));
    // Marks the cache as out of date instead of filling it, so the next ActivityData() goes
    // through the same checks as after a load.
    epoch = 0;
  }
  void Read() {
    // Set before anything can fail: text that can't be read is then logged once per epoch or
    // store, not at each call. Clearing the activity first makes the early return mean none.
    epoch = SaveEpoch();
    activity = nullptr;
    std::optional<Wait::Data> data;
    try {
      data = engine::json::FromFields<Wait::Data>(stored.Value());
    } catch (const engine::json::Error& e) {
      engine::Log::Error("The activity to wait for can't be read: {}", e.what());
    }
    NActivityData* found = data ? NActivityDatabase::GetActivityById(data->id) : nullptr;
    if (!found) return;
    bool isOver = found->Exclusions().AppearDateRange().EndDate() <= NTimeManager::CurrentTime();
    // It takes both to drop the activity: its end date has passed and the end flag is set. One
    // whose date is over but which wasn't ended stays.
    if (!isOver || !data->end) activity = found;
  }
};
Waiting& TheWait() {
  return engine::State<Waiting>();
}

}  // namespace

NActivityData* Wait::ActivityData() {
  if (TheWait().epoch != SaveEpoch()) TheWait().Read();
  return TheWait().activity;
}

TimeSpan Wait::LeftWaitTime() {
  NActivityData* activity = ActivityData();
  if (!activity) return TimeSpan();
  DateTime end = activity->Exclusions().AppearDateRange().EndDate();
  // Never negative: with an end at 15:00 it gives 15 minutes at 14:45 and zero at 15:10.
  return std::max(end - NTimeManager::CurrentTime(), TimeSpan());
}

bool Wait::Overwrite(int id, TimeSpan durationFromNow) {
  // Read once, so start and end are exactly the duration apart.
  DateTime now = NTimeManager::CurrentTime();
  return Overwrite(id, now, now + durationFromNow);
}

bool Wait::Overwrite(int id, DateTime start, DateTime end) {
  NActivityData* activity = NActivityDatabase::GetActivityById(id);
  if (!activity) return false;
  // Both checks come before the first change, so a refused request leaves the date range and the
  // stored choice alone.
  if (activity->Exclusions().AppearModeType() != ActivityAppearMode::OnlyShowThis) {
    engine::Log::Error(
        "Activity {} doesn't has AppearMode set to OnlyShowThis, set first them for overwrite as "
        "wait activity.",
        id);
    return false;
  }
  // The dates go to the activity itself and aren't part of what is stored below. Read() compares
  // with this end date, so it has to be in place first.
  activity->Exclusions().SetAppearDateRange({start, end});
  TheWait().Store({id, false});
  return true;
}

void Wait::EndOverwrite() {
  // Stores the same id with the flag set. The activity is still returned if its end date lies
  // ahead at the next read.
  if (NActivityData* activity = ActivityData()) TheWait().Store({activity->Id(), true});
}

void Wait::ResetData() {
  TheWait().stored.SetValue("");
  // Without this the cached activity would still be returned in the same epoch.
  TheWait().epoch = 0;
}

ENGINE_TYPE_AS(Wait::Data, WaitActivityData) {
  type.Name("WaitActivityData");
  type.Field("id", &Wait::Data::id);
  type.Field("end", &Wait::Data::end);
}

}  // namespace narrative
