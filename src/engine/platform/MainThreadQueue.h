#pragma once

#include <atomic>
#include <functional>
#include <mutex>
#include <vector>

namespace engine {

// Hands work from any thread to the main thread.
class MainThreadQueue {
 public:
  void Post(std::function<void()> action);
  // Runs what was posted before the call, in order; what that posts waits for the next one. An
  // action that throws is logged and stops no other.
  void Drain();

 private:
  std::mutex _mutex;
  std::vector<std::function<void()>> _actions;
  std::atomic<bool> _isEmpty = true;
};

}  // namespace engine
