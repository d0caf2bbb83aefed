#pragma once

#include <deque>
#include <functional>
#include <future>
#include <memory>
#include <thread>

namespace services {

// Whether the device reports any network. Without one no service answers.
bool HasNetwork();

// Works for the online services' stand-ins beside the game, so that neither the disk nor a slow
// hash holds up a frame; `State<ServiceThread>()`.
class ServiceThread {
 public:
  using Answer = std::function<void()>;

  ServiceThread();
  // What was asked for is still done, and nobody is told.
  ~ServiceThread();

  // One work after another, in their order. The answer that each gives is called in a later frame,
  // on the main thread.
  void Do(std::function<Answer()> work);
  // An answer that needs no work.
  void Reply(Answer answer);

 private:
  void DeliverAnswers();

  std::deque<std::future<Answer>> _pending;
  struct Queue;
  std::shared_ptr<Queue> _queue;
  std::thread _worker;
};

}  // namespace services
