#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "toolkit/core/StageSingleton.h"
#include "toolkit/records/Timer.h"

namespace toolkit {

// Runs the named timers. It stores nothing: a timer's owner keeps start and duration and adds the
// timer again after a restart.
//
//   auto timer = TimersController::Instance()->AddTimer("Fever", startUtc, 600);
//   timer->Completed.Add(this, &Fever::OnOver);
class TimersController : public StageSingleton<TimersController> {
 public:
  using TimerPtr = std::shared_ptr<Timer>;

  // Throw std::invalid_argument when the id is taken. A timer that has run out already completes in
  // the next frame. Those added by a timer's listener join at the end of the frame's pass.
  TimerPtr AddTimer(const std::string& timerId, float durationInSeconds);
  TimerPtr AddTimer(const std::string& timerId, engine::DateTime startTimeUtc,
                    float durationInSeconds);
  TimerPtr AddTimer(const std::string& timerId, TimerPtr timer);

  // None when no such timer runs; the operations below then do nothing.
  TimerPtr GetTimer(const std::string& id) const;
  // Raises no event.
  void RemoveTimer(const std::string& timerId);
  void CancelTimer(const std::string& id);
  void CompleteTimer(const std::string& id);
  void ReduceDuration(const std::string& id, float secondsToReduce);
  void FastForwardTime(const std::string& id, float secondsToForward);

  const std::map<std::string, TimerPtr>& ActiveTimers() const { return _activeTimers; }
  const std::vector<TimerPtr>& CompletedTimers() const { return _completedTimers; }

  void OnFrame() override;

  engine::Event<Timer*> TimerAdded;
  // With the timer's id.
  engine::Event<const std::string&> TimerCompleted, TimerReduced, TimerCancelled;

 protected:
  void InitializeSingleton() override { SetAsPersistentSingleton(); }

 private:
  bool IsRegistered(const std::string& id, const Timer* timer) const;

  std::map<std::string, TimerPtr> _activeTimers;
  std::vector<TimerPtr> _completedTimers;
  std::vector<TimerPtr> _pass;
  std::vector<std::pair<std::string, TimerPtr>> _delayedTimers;
  bool _updatingTimers = false;
};

}  // namespace toolkit
