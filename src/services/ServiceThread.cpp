/*
 * Runs work on one background thread and calls the answers on the main thread. Do and Reply each
 * put a future into `_pending`, and DeliverAnswers, called before every frame, takes them from the
 * front. The queue's mutex guards what both threads touch; `_pending` belongs to the main thread
 * alone.
 */
#include "services/ServiceThread.h"

#include <condition_variable>
#include <mutex>

#include "engine/app/Platform.h"
#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"

namespace services {

bool HasNetwork() {
  return engine::Platform::Current().device.info->Facts().network != engine::NetworkReach::None;
}

struct ServiceThread::Queue {
  std::mutex mutex;  // guards the two below
  std::deque<std::packaged_task<Answer()>> tasks;
  bool ending = false;
  std::condition_variable wake;

  void Work() {
    std::unique_lock lock(mutex);
    while (true) {
      wake.wait(lock, [this] { return ending || !tasks.empty(); });
      // Awake without tasks means the end. Tasks still queued are done first.
      if (tasks.empty()) return;
      auto task = std::move(tasks.front());
      tasks.pop_front();
      // Unlocked while the task runs, so that Do can queue more without waiting. An exception ends
      // up in the task's future.
      lock.unlock();
      task();
      lock.lock();
    }
  }
};

ServiceThread::ServiceThread() : _queue(std::make_shared<Queue>()) {
  engine::GameRun::Current().beforeFrame.Add(nullptr, [this] { DeliverAnswers(); });
}

ServiceThread::~ServiceThread() {
  if (!_worker.joinable()) return;
  {
    std::lock_guard lock(_queue->mutex);
    _queue->ending = true;
  }
  _queue->wake.notify_one();
  _worker.join();
}

void ServiceThread::Do(std::function<Answer()> work) {
  std::packaged_task<Answer()> task(std::move(work));
  // The future must be taken before the task is moved away.
  _pending.push_back(task.get_future());
  {
    std::lock_guard lock(_queue->mutex);
    _queue->tasks.push_back(std::move(task));
  }
  _queue->wake.notify_one();
  // The thread starts with the first work; a game that only uses Reply has none.
  if (!_worker.joinable()) _worker = std::thread([queue = _queue] { queue->Work(); });
}

void ServiceThread::Reply(Answer answer) {
  std::promise<Answer> ready;
  ready.set_value(std::move(answer));
  _pending.push_back(ready.get_future());
}

void ServiceThread::DeliverAnswers() {
  // Where time is exact an answer takes one frame, however long the work.
  bool waits = engine::Platform::Current().Manual() != nullptr;
  // Counted beforehand, so what an answer asks for waits for the next frame: with two pending, a
  // third added by the first stays.
  for (size_t asked = _pending.size(); asked > 0; --asked) {
    std::future<Answer>& first = _pending.front();
    // Stops at the first unfinished one, which keeps the answers in order even when later ones are
    // ready.
    if (!waits && first.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return;
    std::future<Answer> done = std::move(first);
    _pending.pop_front();
    try {
      // With exact time this blocks until the work is done. It also throws what the work threw.
      if (Answer answer = done.get()) answer();
    } catch (const std::exception& e) {
      engine::Log::Error("An online service failed: {}", e.what());
    }
  }
}

}  // namespace services
