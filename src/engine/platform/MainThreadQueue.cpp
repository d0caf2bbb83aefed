/*
 * Takes the posted actions out under the lock and runs them after it, so an action may itself call
 * `Post` without a deadlock.
 */
#include "engine/platform/MainThreadQueue.h"

#include <exception>
#include <utility>

#include "engine/platform/Log.h"

namespace engine {

void MainThreadQueue::Post(std::function<void()> action) {
  std::lock_guard lock(_mutex);
  _actions.push_back(std::move(action));
  _isEmpty = false;
}

void MainThreadQueue::Drain() {
  // Spares the lock when nothing waits.
  if (_isEmpty) return;
  std::vector<std::function<void()>> due;
  {
    std::lock_guard lock(_mutex);
    due.swap(_actions);
    _isEmpty = true;
  }
  for (std::function<void()>& action : due) {
    try {
      action();
    } catch (const std::exception& e) {
      Log::Error("A posted action failed: {}", e.what());
    }
  }
}

}  // namespace engine
