#pragma once

#include <deque>
#include <exception>
#include <functional>
#include <future>
#include <memory>
#include <optional>
#include <thread>

#include "engine/core/GameRun.h"

namespace services {

// Whether the device reports any network. Without one no service answers.
bool HasNetwork();

// Works beside the game, so that neither the disk, a slow hash nor a picture's packing holds up a
// frame; `State<ServiceThread>()`.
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

// Runs `work` beside the game and waits for it. What it captures is used on another thread: no
// references to objects of the game. When the awaiting routine ends early the work is still done.
template <class Work, class Result = std::invoke_result_t<Work>>
engine::Routine Beside(Work work, Result* result) {
  struct Outcome {
    std::optional<Result> result;
    std::exception_ptr failure;
    bool hasCome = false;
  };
  auto outcome = std::make_shared<Outcome>();
  engine::State<ServiceThread>().Do([outcome, work = std::move(work)] {
    try {
      outcome->result = work();
    } catch (...) {
      outcome->failure = std::current_exception();
    }
    return [outcome] { outcome->hasCome = true; };
  });
  while (!outcome->hasCome) co_await engine::NextFrame();
  if (outcome->failure) std::rethrow_exception(outcome->failure);
  *result = std::move(*outcome->result);
}

}  // namespace services
