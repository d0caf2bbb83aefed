#pragma once

#include <functional>
#include <memory>

namespace engine {

class Clock;

// The thread on which timers elapse. With a clock given there is no thread: timers elapse inside
// `Update` by that clock, so that a run can be repeated exactly.
class TimerThread {
 public:
  TimerThread();
  explicit TimerThread(const Clock& clock);
  // Timers left over never elapse.
  ~TimerThread();
  TimerThread(const TimerThread&) = delete;
  TimerThread& operator=(const TimerThread&) = delete;

  // Runs the timers that are due, earliest first. Does nothing when there is a thread.
  void Update();

 private:
  friend class WorkerTimer;
  struct Impl;
  std::shared_ptr<Impl> _impl;
};

// Calls its action once, a while after the latest `Start`, on the timer thread.
class WorkerTimer {
 public:
  WorkerTimer(TimerThread& thread, std::function<void()> action);
  // Waits for an action that is running, unless it is the action that destroys the timer.
  ~WorkerTimer();
  WorkerTimer(const WorkerTimer&) = delete;
  WorkerTimer& operator=(const WorkerTimer&) = delete;

  void Start(double seconds);
  // An action that has begun still runs to its end.
  void Stop();
  bool IsRunning() const;

 private:
  struct Entry;
  friend struct TimerThread::Impl;
  std::shared_ptr<TimerThread::Impl> _thread;
  std::shared_ptr<Entry> _entry;
};

}  // namespace engine
