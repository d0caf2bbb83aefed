#pragma once

#include <array>
#include <cstring>
#include <functional>
#include <memory>
#include <vector>

#include "engine/core/Component.h"
#include "engine/platform/DateTime.h"

namespace engine {
class MainThreadQueue;
class WorkerTimer;
}  // namespace engine

namespace framework {

class TimeConfiguration;

// The game clock. Ask it for every date, never the device, so that developers can move the whole
// game in time. On a scene object it also runs work from other threads and work for a later date.
class NTimeManager : public engine::Component {
 public:
  NTimeManager();
  ~NTimeManager() override;

  // The device's local time, moved by an override and by a restored snapshot of the save.
  static engine::DateTime CurrentTime();
  // Its date at midnight; an override moves it by whole days only.
  static engine::DateTime Today();

  static engine::TimeSpan OverwrittenTime();
  static void OverwriteCurrentTime(engine::TimeSpan offset);
  static void OverwriteCurrentTime(engine::DateTime date);
  // The date of a restored snapshot, or the minimum date.
  static engine::DateTime SnapShotTime();
  static engine::DateTime SnapShotRealTime();

  // None when the asset is missing.
  static TimeConfiguration* Config();
  int DayLenght() const;

  // Runs the action on the main thread in the next frame. Callable from any thread.
  void ExecuteInUpdate(std::function<void()> action);

  // Calls the method when the game clock reaches the date, at once for one that is past. Nothing
  // happens if the object is gone by then.
  template <class Owner, class Base>
  void ScheduleNewTask(Owner* owner, void (Base::*method)(), engine::DateTime date) {
    engine::Ref<Owner> target = owner;
    Schedule(
        MakeKey<Base>(owner, method),
        [target, method] {
          if (target) (target.Get()->*method)();
        },
        date);
  }
  // Cancels the method's pending task. Of several, only the first can be cancelled.
  template <class Owner, class Base>
  void RemoveActiveTask(Owner* owner, void (Base::*method)()) {
    Revoke(MakeKey<Base>(owner, method));
  }

  void OnFrame() override;

 private:
  struct TaskKey {
    const void* object;
    std::array<char, 2 * sizeof(void*)> method;
    bool operator==(const TaskKey&) const = default;
  };
  struct Task;

  template <class Base>
  static TaskKey MakeKey(Base* owner, void (Base::*method)()) {
    TaskKey key{owner, {}};
    static_assert(sizeof(method) <= sizeof(key.method));
    std::memcpy(key.method.data(), &method, sizeof(method));
    return key;
  }
  Task* FindTask(const TaskKey& key) const;
  void Schedule(const TaskKey& key, std::function<void()> action, engine::DateTime date);
  void Revoke(const TaskKey& key);

  std::shared_ptr<engine::MainThreadQueue> _queue;
  std::vector<std::unique_ptr<Task>> _tasks;
};

}  // namespace framework
