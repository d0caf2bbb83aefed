/*
 * Runs the actions of timers once they are due, on a worker thread or, with a clock given, inside
 * `Update`. A `WorkerTimer` puts an `Entry` into the shared `Impl`, `Start` sets its due time, and
 * both ways pick the earliest entry and run it through `Elapse`. One mutex guards entries and
 * state but is open during an action, so actions may use timers themselves. The thread object and
 * its timers share the `Impl`, so a timer may outlive the thread.
 */
#include "engine/platform/WorkerTimer.h"

#include <algorithm>
#include <chrono>
#include <condition_variable>
#include <exception>
#include <limits>
#include <mutex>
#include <optional>
#include <thread>
#include <vector>

#include "engine/platform/Clock.h"
#include "engine/platform/Log.h"

namespace engine {

struct WorkerTimer::Entry {
  std::function<void()> action;
  // In the clock's seconds; empty when stopped or once the action has begun.
  std::optional<double> due;
};

struct TimerThread::Impl {
  using Entry = WorkerTimer::Entry;

  const Clock* clock;
  SystemClock systemClock;
  std::mutex mutex;  // guards all below
  std::condition_variable changed;
  std::vector<std::shared_ptr<Entry>> entries;
  // The entry whose action is running, which a timer's destructor waits for.
  std::shared_ptr<Entry> acting;
  std::thread::id actingThread;
  bool ending = false;
  double wakes = 0;  // when the worker looks again by itself
  std::thread worker;

  explicit Impl(const Clock* manual) : clock(manual ? manual : &systemClock) {}

  std::shared_ptr<Entry> Earliest() const {
    std::shared_ptr<Entry> best;
    // Among equal times the one created first wins.
    for (const auto& entry : entries)
      if (entry->due && (!best || *entry->due < *best->due)) best = entry;
    return best;
  }

  // With the lock held, which is open while the action runs.
  void Elapse(std::unique_lock<std::mutex>& lock, std::shared_ptr<Entry> entry) {
    // Cleared before the action, so that a `Start` from within it stays in force.
    entry->due.reset();
    acting = entry;
    actingThread = std::this_thread::get_id();
    // With the lock held, an action that calls `Start` would block itself. `entry` is a copy of
    // the pointer, so the action survives even if it destroys its own timer.
    lock.unlock();
    try {
      entry->action();
    } catch (const std::exception& e) {
      Log::Error("A timer's action failed: {}", e.what());
    }
    lock.lock();
    acting.reset();
    // Wakes destructors that wait for this action.
    changed.notify_all();
  }

  void Work() {
    std::unique_lock lock(mutex);
    while (!ending) {
      std::shared_ptr<Entry> next = Earliest();
      if (!next) {
        wakes = std::numeric_limits<double>::infinity();
        changed.wait(lock);
        continue;
      }
      double wait = *next->due - clock->Seconds();
      if (wait <= 0) {
        Elapse(lock, std::move(next));
      } else {
        wakes = *next->due;
        // Waking early does no harm, as the loop works out the wait anew; a day's delay takes 24
        // such waits.
        changed.wait_for(lock, std::chrono::duration<double>(std::min(wait, 3600.0)));
      }
    }
  }
};

TimerThread::TimerThread() : _impl(std::make_shared<Impl>(nullptr)) {
  _impl->worker = std::thread([impl = _impl.get()] { impl->Work(); });
}

// The clock is only referred to and must outlive this object.
TimerThread::TimerThread(const Clock& clock) : _impl(std::make_shared<Impl>(&clock)) {}

TimerThread::~TimerThread() {
  {
    std::lock_guard lock(_impl->mutex);
    // Set under the lock, or the worker could miss it between its check and its wait.
    _impl->ending = true;
  }
  _impl->changed.notify_all();
  if (_impl->worker.joinable()) _impl->worker.join();
}

void TimerThread::Update() {
  if (_impl->worker.joinable()) return;
  std::unique_lock lock(_impl->mutex);
  // Taken once, so that a timer that restarts itself with no delay can't hold up the frame.
  double now = _impl->clock->Seconds();
  // With a clock that stands still, a timer restarted with no delay is due again at once; this
  // count ends the loop.
  size_t most = _impl->entries.size();
  for (size_t i = 0; i < most; i++) {
    auto next = _impl->Earliest();
    if (!next || *next->due > now) return;
    _impl->Elapse(lock, std::move(next));
  }
}

WorkerTimer::WorkerTimer(TimerThread& thread, std::function<void()> action)
    : _thread(thread._impl), _entry(std::make_shared<Entry>(std::move(action))) {
  std::lock_guard lock(_thread->mutex);
  _thread->entries.push_back(_entry);
}

WorkerTimer::~WorkerTimer() {
  std::unique_lock lock(_thread->mutex);
  std::erase(_thread->entries, _entry);
  // An action that destroys its own timer would wait for itself forever, hence the check of the
  // thread.
  _thread->changed.wait(lock, [&] {
    return _thread->acting != _entry || _thread->actingThread == std::this_thread::get_id();
  });
}

void WorkerTimer::Start(double seconds) {
  std::lock_guard lock(_thread->mutex);
  // A timer that outlives its thread must not touch the clock, which may be gone.
  if (_thread->ending) return;
  // Replaces an earlier due time; a negative delay counts as none.
  _entry->due = _thread->clock->Seconds() + std::max(seconds, 0.0);
  // A timer that is put off again and again must not wake the worker each time.
  if (*_entry->due < _thread->wakes) _thread->changed.notify_all();
}

void WorkerTimer::Stop() {
  std::lock_guard lock(_thread->mutex);
  // The worker isn't told: it wakes at the old time, finds nothing due and waits again.
  _entry->due.reset();
}

bool WorkerTimer::IsRunning() const {
  std::lock_guard lock(_thread->mutex);
  return _entry->due.has_value();
}

}  // namespace engine
