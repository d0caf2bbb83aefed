#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <utility>
#include <vector>

#include "engine/core/Ref.h"

namespace engine {

class Component;
class RoutineScheduler;
struct RoutineTask;

// Names a started routine; reads as not running once it has ended.
class RoutineHandle {
 public:
  RoutineHandle() = default;
  bool IsRunning() const;

 private:
  friend class RoutineScheduler;
  friend class Component;
  friend struct WaitForRoutine;
  uint32_t _task = 0;
  uint32_t _generation = 0;
};

// The coroutine type of everything that takes several frames. Write it as a member function of a
// component with parameters by value, and run it with `StartRoutine`, or inside another routine
// with `co_await Other()`. It ends for good when its component is disabled, deactivated or
// destroyed. An exception ends it and whoever waits for it.
class [[nodiscard]] Routine {
 public:
  struct promise_type {
    RoutineTask* task = nullptr;
    std::coroutine_handle<> caller;
    std::exception_ptr failure;

    Routine get_return_object() {
      return Routine(std::coroutine_handle<promise_type>::from_promise(*this));
    }
    std::suspend_always initial_suspend() noexcept { return {}; }
    struct Final {
      bool await_ready() noexcept { return false; }
      std::coroutine_handle<> await_suspend(std::coroutine_handle<promise_type> done) noexcept;
      void await_resume() noexcept {}
    };
    Final final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { failure = std::current_exception(); }

    static void* operator new(size_t size);
    static void operator delete(void* memory, size_t size);
  };
  using Handle = std::coroutine_handle<promise_type>;

  Routine(Routine&& other) noexcept : _handle(std::exchange(other._handle, {})) {}
  Routine& operator=(Routine&& other) noexcept {
    std::swap(_handle, other._handle);
    return *this;
  }
  ~Routine() {
    if (_handle) _handle.destroy();
  }

  // Runs this routine inside the awaiting one.
  bool await_ready() const noexcept { return false; }
  std::coroutine_handle<> await_suspend(Handle caller) noexcept;
  void await_resume() {
    if (_handle.promise().failure) std::rethrow_exception(_handle.promise().failure);
  }

 private:
  friend class RoutineScheduler;
  explicit Routine(Handle handle) : _handle(handle) {}
  Handle _handle;
};

namespace detail {
struct WaitBase {
  bool await_ready() const noexcept { return false; }
  void await_resume() const noexcept {}
};
}  // namespace detail

struct NextFrame : detail::WaitBase {
  void await_suspend(Routine::Handle h) const;
};
// After the frame was drawn.
struct EndOfFrame : detail::WaitBase {
  void await_suspend(Routine::Handle h) const;
};
struct FixedStep : detail::WaitBase {
  void await_suspend(Routine::Handle h) const;
};
// Scaled game time; at least one frame.
struct Seconds : detail::WaitBase {
  explicit Seconds(double seconds) : seconds(seconds) {}
  void await_suspend(Routine::Handle h) const;
  double seconds;
};
// Real time; at least one frame.
struct RealSeconds : detail::WaitBase {
  explicit RealSeconds(double seconds) : seconds(seconds) {}
  void await_suspend(Routine::Handle h) const;
  double seconds;
};
// Asked once a frame, first in the next one.
struct Until : detail::WaitBase {
  explicit Until(std::function<bool()> condition) : condition(std::move(condition)) {}
  void await_suspend(Routine::Handle h);
  std::function<bool()> condition;
};
// Until a routine that was started on its own has ended. Fails when that one failed.
struct WaitForRoutine {
  explicit WaitForRoutine(RoutineHandle routine) : routine(routine) {}
  bool await_ready() const { return !routine.IsRunning(); }
  void await_suspend(Routine::Handle h);
  void await_resume() const {}
  RoutineHandle routine;
};

// Runs the routines of one run of the game. The frame loop calls its steps.
class RoutineScheduler {
 public:
  RoutineScheduler();
  ~RoutineScheduler();

  RoutineHandle Start(Component* owner, Routine routine);
  void Stop(RoutineHandle handle);
  void StopAll(Component* owner);

  void RunFrame(double scaledNow, double realNow);
  void RunFixedStep();
  void RunEndOfFrame();
  size_t Count() const { return _alive; }

 private:
  friend class RoutineHandle;
  friend struct NextFrame;
  friend struct EndOfFrame;
  friend struct FixedStep;
  friend struct Seconds;
  friend struct RealSeconds;
  friend struct Until;
  friend struct WaitForRoutine;

  struct Waiting {
    uint32_t task;
    uint32_t generation;
  };
  // Buckets of 1/128 s; a wait is found without searching.
  class Timers {
   public:
    void Add(double due, Waiting waiting);
    void TakeDue(double now, std::vector<Waiting>& out);

   private:
    static constexpr int kBuckets = 1024;
    struct Entry {
      double due;
      Waiting waiting;
    };
    static int64_t Tick(double time) { return static_cast<int64_t>(time * 128.0); }
    std::vector<Entry> _buckets[kBuckets];
    int64_t _tick = 0;
  };
  struct Polling {
    Waiting waiting;
    Until* until;
  };

  RoutineTask* Find(Waiting w) const;
  static Waiting Name(Routine::Handle h);
  void Resume(RoutineTask* task, std::coroutine_handle<> at);
  void ResumeAll(std::vector<Waiting>& list);
  void End(RoutineTask* task, bool failed = false);
  void StopTask(RoutineTask* task);

  std::vector<RoutineTask*> _tasks;
  std::vector<uint32_t> _free;
  size_t _alive = 0;
  double _scaledNow = 0;
  double _realNow = 0;
  std::vector<Waiting> _nextFrame, _endOfFrame, _fixedStep, _resuming;
  std::vector<Polling> _polls;
  Timers _scaled, _real;
};

}  // namespace engine
