/*
 * Runs coroutines that belong to components and spread their work over frames. Start puts a
 * coroutine into a task slot and runs it to its first wait. Most waits file the task's index and
 * generation in a list or timer of the scheduler, and the frame loop's calls take entries out and
 * resume them. Find looks each entry up again, so one whose task has stopped or ended is dropped.
 * Nested routines share the task of the outermost one, with task->current naming the frame to
 * resume. End frees the frame, releases the slot and then wakes or fails the waiters.
 */
#include "engine/core/Routine.h"

#include "engine/core/Component.h"
#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"

namespace engine {

struct RoutineTask {
  RoutineScheduler* scheduler = nullptr;
  uint32_t index = 0;
  // Raised by End, so handles and wait entries made for an earlier routine in this slot no longer
  // match.
  uint32_t generation = 1;
  Component* owner = nullptr;
  // Index 0 ends the list, since slot 0 holds no task.
  uint32_t next = 0, previous = 0;  // among the owner's routines
  Routine::Handle root;
  std::coroutine_handle<> current;
  // True while a step is on the call stack; the frame must not be destroyed then.
  bool running = false;
  bool stopped = false;
  std::vector<RoutineHandle> waiters;
};

namespace {

// Coroutine frames are many, small and short-lived.
struct FramePool {
  static constexpr size_t kStep = 64, kClasses = 16;
  std::vector<void*> free[kClasses];
};
// The pool is never destroyed, so frames freed during static destruction still find it. It takes
// no lock, so frames must be created and freed on one thread.
FramePool& Frames() {
  static auto* pool = new FramePool;
  return *pool;
}

RoutineScheduler& Scheduler(Routine::Handle h) {
  return *h.promise().task->scheduler;
}

}  // namespace

void* Routine::promise_type::operator new(size_t size) {
  // Rounds up to whole steps of 64 bytes: a size of 100 gives index 1 and a block of 128. Sizes
  // above 1024 go to the heap.
  size_t index = (size - 1) / FramePool::kStep;
  if (index >= FramePool::kClasses) return ::operator new(size);
  auto& free = Frames().free[index];
  if (free.empty()) return ::operator new((index + 1) * FramePool::kStep);
  void* memory = free.back();
  free.pop_back();
  return memory;
}

// The size alone decides between pool and heap, so it must be the one that operator new got.
// Pooled blocks are kept for reuse.
void Routine::promise_type::operator delete(void* memory, size_t size) {
  size_t index = (size - 1) / FramePool::kStep;
  if (index >= FramePool::kClasses) {
    ::operator delete(memory);
  } else {
    Frames().free[index].push_back(memory);
  }
}

std::coroutine_handle<> Routine::promise_type::Final::await_suspend(
    std::coroutine_handle<promise_type> done) noexcept {
  promise_type& promise = done.promise();
  // The awaiting routine is the one to resume from now on. For the root this is null, and control
  // falls back to Resume, which sees that the root is done.
  promise.task->current = promise.caller;
  // A stopped routine does not return into its caller.
  if (!promise.caller || promise.task->stopped) return std::noop_coroutine();
  return promise.caller;
}

// The awaited routine joins the caller's task and starts at once, because returning its handle
// transfers control to it. Final later transfers back through promise.caller.
std::coroutine_handle<> Routine::await_suspend(Handle caller) noexcept {
  promise_type& promise = _handle.promise();
  promise.task = caller.promise().task;
  promise.caller = caller;
  promise.task->current = _handle;
  // Stopped during its current step: this is its next suspension.
  if (promise.task->stopped) return std::noop_coroutine();
  return _handle;
}

bool RoutineHandle::IsRunning() const {
  return _task != 0 && GameRun::Current().routines.Find({_task, _generation}) != nullptr;
}

RoutineScheduler::RoutineScheduler() : _tasks(1, nullptr) {}

RoutineScheduler::~RoutineScheduler() {
  for (RoutineTask* task : _tasks) {
    if (!task) continue;
    if (task->root) task->root.destroy();
    delete task;
  }
}

// Gives null for index 0, for a slot that has been reused and for a stopped task, even if its
// frame still exists.
RoutineTask* RoutineScheduler::Find(Waiting w) const {
  if (w.task == 0 || w.task >= _tasks.size()) return nullptr;
  RoutineTask* task = _tasks[w.task];
  return task->generation == w.generation && !task->stopped ? task : nullptr;
}

RoutineScheduler::Waiting RoutineScheduler::Name(Routine::Handle h) {
  RoutineTask* task = h.promise().task;
  return {task->index, task->generation};
}

RoutineHandle RoutineScheduler::Start(Component* owner, Routine routine) {
  uint32_t index;
  if (_free.empty()) {
    index = static_cast<uint32_t>(_tasks.size());
    _tasks.push_back(new RoutineTask);
    _tasks.back()->index = index;
    _tasks.back()->scheduler = this;
  } else {
    index = _free.back();
    _free.pop_back();
  }
  RoutineTask* task = _tasks[index];
  task->owner = owner;
  task->stopped = false;
  task->previous = 0;
  task->next = owner->_firstRoutine;
  if (task->next) _tasks[task->next]->previous = index;
  owner->_firstRoutine = index;
  // The task now owns the frame; the emptied parameter destroys nothing when it goes out of scope.
  task->root = std::exchange(routine._handle, {});
  task->root.promise().task = task;
  task->current = task->root;
  ++_alive;

  // Filled in before the first step, which may already finish the routine. End then raises the
  // generation, and the returned handle correctly reads as not running.
  RoutineHandle handle;
  handle._task = index;
  handle._generation = task->generation;
  Resume(task, task->root);
  return handle;
}

void RoutineScheduler::Resume(RoutineTask* task, std::coroutine_handle<> at) {
  task->running = true;
  at.resume();
  task->running = false;
  // A stop during the step only marked the task, so its frame is freed here, once nothing of it
  // runs any more.
  if (task->stopped || task->root.done()) End(task);
}

// Also ends the waiters when the routine failed: if B waits for A and C for B, an exception in A
// ends all three. Otherwise the waiters continue within this call.
void RoutineScheduler::End(RoutineTask* task, bool failed) {
  if (task->root.done() && task->root.promise().failure) {
    failed = true;
    try {
      std::rethrow_exception(task->root.promise().failure);
    } catch (const std::exception& e) {
      Log::Error("Routine of {} failed: {}", task->owner ? task->owner->Name() : "a component",
                 e.what());
    } catch (...) {
      Log::Error("Routine failed");
    }
  }
  if (!task->stopped) StopTask(task);
  // All that is still needed moves into locals and the slot is released before the frame is
  // destroyed. A routine started by a destructor may take this very slot, so the task must not be
  // touched after that.
  auto waiters = std::move(task->waiters);
  task->waiters.clear();
  Routine::Handle root = std::exchange(task->root, {});
  task->current = {};
  ++task->generation;
  _free.push_back(task->index);
  --_alive;
  // Destroying the frame runs destructors that may start and stop other routines.
  root.destroy();
  for (const RoutineHandle& waiter : waiters) {
    if (RoutineTask* w = Find({waiter._task, waiter._generation})) {
      if (failed) {
        StopTask(w);
        End(w, true);
      } else {
        Resume(w, w->current);
      }
    }
  }
}

// Hides the task from Find and unlinks it from its owner, but leaves the frame alone. The cleared
// owner keeps a second call from unlinking twice.
void RoutineScheduler::StopTask(RoutineTask* task) {
  task->stopped = true;
  if (!task->owner) return;
  if (task->previous) {
    _tasks[task->previous]->next = task->next;
  } else {
    task->owner->_firstRoutine = task->next;
  }
  if (task->next) _tasks[task->next]->previous = task->previous;
  task->owner = nullptr;
}

void RoutineScheduler::Stop(RoutineHandle handle) {
  RoutineTask* task = Find({handle._task, handle._generation});
  if (!task) return;
  StopTask(task);
  // One that is running frees its frame at its next wait.
  if (!task->running) End(task);
}

void RoutineScheduler::StopAll(Component* owner) {
  // Reads the head anew each round, since StopTask moves it and End can run code that changes the
  // list.
  while (owner->_firstRoutine) {
    RoutineTask* task = _tasks[owner->_firstRoutine];
    StopTask(task);
    if (!task->running) End(task);
  }
}

void RoutineScheduler::ResumeAll(std::vector<Waiting>& list) {
  // Swapped out, since routines wait again while the list runs.
  std::vector<Waiting> due;
  // Borrows the spare buffer of _resuming and leaves it to the list, so the capacity of both is
  // reused from frame to frame.
  due.swap(_resuming);
  due.clear();
  due.swap(list);
  for (Waiting w : due) {
    if (RoutineTask* task = Find(w)) Resume(task, task->current);
  }
  due.clear();
  _resuming.swap(due);
}

void RoutineScheduler::RunFrame(double scaledNow, double realNow) {
  _scaledNow = scaledNow;
  _realNow = realNow;
  // Counted before anything resumes, so that a condition filed during this frame waits for the
  // next.
  size_t polls = _polls.size();
  ResumeAll(_nextFrame);

  std::vector<Waiting> due;
  due.swap(_resuming);
  due.clear();
  // Both clocks are read out before any routine resumes, so a timer added by one of them is not
  // looked at in this frame.
  _scaled.TakeDue(scaledNow, due);
  _real.TakeDue(realNow, due);
  for (Waiting w : due) {
    if (RoutineTask* task = Find(w)) Resume(task, task->current);
  }
  due.clear();
  _resuming.swap(due);

  // Conditions that were added meanwhile are first asked in the next frame.
  size_t kept = 0;
  for (size_t i = 0; i < polls; ++i) {
    // A copy, since resuming a routine may grow _polls and move its entries.
    Polling poll = _polls[i];
    if (!Find(poll.waiting)) continue;
    bool met = true;
    try {
      met = poll.until->condition();
    } catch (const std::exception& e) {
      Log::Error("A routine's condition failed: {}", e.what());
      if (RoutineTask* task = Find(poll.waiting)) {
        StopTask(task);
        End(task);
      }
      continue;
    }
    // Looked up again because the condition can run code that stops routines.
    RoutineTask* task = Find(poll.waiting);
    if (!task) continue;
    if (met) {
      Resume(task, task->current);
    } else {
      _polls[kept++] = poll;
    }
  }
  // Removes only the gap between the kept entries and those added meanwhile. With 3 old entries, 1
  // kept and 1 new, indices 1 and 2 go and the new one moves to 1.
  _polls.erase(_polls.begin() + static_cast<std::ptrdiff_t>(kept),
               _polls.begin() + static_cast<std::ptrdiff_t>(polls));
}

void RoutineScheduler::RunFixedStep() {
  ResumeAll(_fixedStep);
}
void RoutineScheduler::RunEndOfFrame() {
  ResumeAll(_endOfFrame);
}

void RoutineScheduler::Timers::Add(double due, Waiting waiting) {
  // A time already past goes into the current bucket, which the next TakeDue still visits.
  int64_t tick = std::max(Tick(due), _tick);
  _buckets[tick % kBuckets].push_back({due, waiting});
}

void RoutineScheduler::Timers::TakeDue(double now, std::vector<Waiting>& out) {
  int64_t last = Tick(now);
  // The last bucket of one call is visited again by the next, as it may hold times later within
  // that tick. From tick 61 to 64 that makes 4 buckets; more than 1024 would only repeat some.
  int64_t count = std::min<int64_t>(last - _tick + 1, kBuckets);
  for (int64_t i = 0; i < count; ++i) {
    auto& bucket = _buckets[(_tick + i) % kBuckets];
    size_t kept = 0;
    for (size_t e = 0; e < bucket.size(); ++e) {
      // Buckets repeat every 8 seconds, so waits for 2 s and 10 s (ticks 256 and 1280) share
      // bucket 256. At 2 s the later one stays.
      if (bucket[e].due <= now) {
        out.push_back(bucket[e].waiting);
      } else {
        bucket[kept++] = bucket[e];
      }
    }
    bucket.resize(kept);
  }
  _tick = last;
}

void NextFrame::await_suspend(Routine::Handle h) const {
  Scheduler(h)._nextFrame.push_back(RoutineScheduler::Name(h));
}

void EndOfFrame::await_suspend(Routine::Handle h) const {
  Scheduler(h)._endOfFrame.push_back(RoutineScheduler::Name(h));
}

void FixedStep::await_suspend(Routine::Handle h) const {
  Scheduler(h)._fixedStep.push_back(RoutineScheduler::Name(h));
}

void Seconds::await_suspend(Routine::Handle h) const {
  RoutineScheduler& s = Scheduler(h);
  if (seconds > 0) {
    s._scaled.Add(s._scaledNow + seconds, RoutineScheduler::Name(h));
  } else {
    s._nextFrame.push_back(RoutineScheduler::Name(h));
  }
}

void RealSeconds::await_suspend(Routine::Handle h) const {
  RoutineScheduler& s = Scheduler(h);
  if (seconds > 0) {
    s._real.Add(s._realNow + seconds, RoutineScheduler::Name(h));
  } else {
    s._nextFrame.push_back(RoutineScheduler::Name(h));
  }
}

// Files a pointer to this object, which lives in the suspended frame. RunFrame therefore checks
// the task before it uses the pointer.
void Until::await_suspend(Routine::Handle h) {
  Scheduler(h)._polls.push_back({RoutineScheduler::Name(h), this});
}

void WaitForRoutine::await_suspend(Routine::Handle h) {
  RoutineTask* self = h.promise().task;
  RoutineHandle waiter;
  waiter._task = self->index;
  waiter._generation = self->generation;
  // await_ready has just found the routine running, so the lookup yields its task.
  self->scheduler->Find({routine._task, routine._generation})->waiters.push_back(waiter);
}

}  // namespace engine
