/*
 * Derives the game's time from CastleTime, an override and a snapshot in the preferences, and runs
 * delayed work on the main thread. The clock functions are static and share one override, while
 * each manager keeps its own tasks and a share of the common queue. Schedule starts a worker timer
 * that posts its action to that queue; OnFrame drains the queue and then drops the tasks that have
 * fired.
 */
#include "framework/time/NTimeManager.h"

#include <algorithm>
#include <atomic>
#include <cmath>

#include "engine/app/Platform.h"
#include "engine/core/AssetStore.h"
#include "engine/core/GameRun.h"
#include "engine/platform/TextForm.h"
#include "framework/time/CastleTime.h"
#include "framework/time/TimeConfiguration.h"

namespace framework {

using engine::DateTime;
using engine::Platform;
using engine::TimeSpan;

namespace {

constexpr const char* kConfigPath = "TimeConfig/TimeConfig";

struct GameClock {
  TimeSpan overwritten;
  // Shared because the timers' callbacks hold it too: one that fires late still has a queue to
  // post to.
  std::shared_ptr<engine::MainThreadQueue> queue = std::make_shared<engine::MainThreadQueue>();
};

GameClock& State() {
  return engine::State<GameClock>();
}

// A text that is no date counts as none.
DateTime StoredDate(const char* key, DateTime fallback) {
  std::string text = Platform::Current().preferences.GetText(key);
  return text.empty() ? fallback : engine::ParseDate(text).value_or(fallback);
}

}  // namespace

ENGINE_TYPE(NTimeManager) {}

// A scheduled action that waits for its timer. The flag is shared with the timer's callback, so it
// stays valid there even when the task is dropped.
struct NTimeManager::Task {
  TaskKey key;
  bool canBeRevoked = true;
  // Set from the timer's thread once the action is queued.
  std::shared_ptr<std::atomic<bool>> fired = std::make_shared<std::atomic<bool>>(false);
  std::unique_ptr<engine::WorkerTimer> timer;
};

NTimeManager::NTimeManager() : _queue(State().queue) {}
NTimeManager::~NTimeManager() = default;

// --- The clock -----------------------------------------------------------------------------------

DateTime NTimeManager::CurrentTime() {
  TimeSpan offset = State().overwritten;
  DateTime snapshot = SnapShotTime();
  if (snapshot == DateTime()) return CastleTime::Now() + offset;
  // Moved on top of a snapshot, the clock stands still.
  if (offset != TimeSpan()) return snapshot + offset;
  // A snapshot of 10:00 restored at a real 12:00 reads 10:30 at 12:30; with an override of one
  // hour it reads 11:00 and stays there. Without a stored real time the fallback is the present,
  // so the clock stays at about the snapshot.
  return snapshot + (CastleTime::Now() - SnapShotRealTime());
}

DateTime NTimeManager::Today() {
  TimeSpan wholeDays(State().overwritten.Days(), 0, 0, 0);
  DateTime snapshot = SnapShotTime();
  if (snapshot == DateTime()) return CastleTime::Now().Date() + wholeDays;
  // Tests the full override, not its whole days: five hours add no day here but still stop the
  // date at the snapshot's.
  if (State().overwritten != TimeSpan()) return snapshot.Date() + wholeDays;
  return snapshot.Date() + (CastleTime::Now().Date() - SnapShotRealTime().Date());
}

TimeSpan NTimeManager::OverwrittenTime() {
  return State().overwritten;
}
void NTimeManager::OverwriteCurrentTime(TimeSpan offset) {
  State().overwritten = offset;
}
void NTimeManager::OverwriteCurrentTime(DateTime date) {
  // Counted from the device's midnight, so the time of day goes on: at 14:00, with no snapshot,
  // midnight of 5 May moves the clock to 14:00 on 5 May.
  State().overwritten = date - Platform::Current().clock->LocalNow().Date();
}

DateTime NTimeManager::SnapShotTime() {
  return StoredDate("SnapShotDateTime", DateTime());
}
DateTime NTimeManager::SnapShotRealTime() {
  return StoredDate("SnapShotRealTime", CastleTime::Now());
}

TimeConfiguration* NTimeManager::Config() {
  return engine::Assets::Load<TimeConfiguration>(kConfigPath);
}
int NTimeManager::DayLenght() const {
  TimeConfiguration* config = Config();
  return config ? config->dayDuration : 0;
}

// --- The queue and the tasks ---------------------------------------------------------------------

void NTimeManager::ExecuteInUpdate(std::function<void()> action) {
  if (action) _queue->Post(std::move(action));
}

void NTimeManager::OnFrame() {
  _queue->Drain();
  // A task that fires after the drain may be dropped here too; its action is already queued and
  // runs at the next drain.
  if (!_tasks.empty()) std::erase_if(_tasks, [](const auto& task) { return task->fired->load(); });
}

NTimeManager::Task* NTimeManager::FindTask(const TaskKey& key) const {
  for (const auto& task : _tasks) {
    // Once fired, an action is in the queue and can't be called back.
    if (task->canBeRevoked && !*task->fired && task->key == key) return task.get();
  }
  return nullptr;
}

void NTimeManager::Schedule(const TaskKey& key, std::function<void()> action, DateTime date) {
  // Fractions of a second are cut off: 90.7 waits 90 seconds, and 0.9 runs the action at once,
  // inside this call.
  double seconds = std::trunc((date - CurrentTime()).TotalSeconds());
  if (seconds <= 0) {
    action();
    return;
  }
  auto task = std::make_unique<Task>();
  task->key = key;
  // Looked up before the new task joins the list. While a revocable task of the same key is
  // pending, a further one can't be revoked.
  task->canBeRevoked = !FindTask(key);
  task->timer = std::make_unique<engine::WorkerTimer>(
      Platform::Current().timers,
      [queue = _queue, fired = task->fired, action = std::move(action)] {
        // Posting comes before the flag, since OnFrame drops flagged tasks and must find the
        // action queued by then.
        queue->Post(action);
        *fired = true;
      });
  task->timer->Start(seconds);
  _tasks.push_back(std::move(task));
}

void NTimeManager::Revoke(const TaskKey& key) {
  // With no match the pointer is null, which equals no task in the list, so nothing is erased.
  Task* task = FindTask(key);
  std::erase_if(_tasks, [&](const auto& t) { return t.get() == task; });
}

}  // namespace framework
