/*
 * Holds the running timers by id and updates them once a frame. OnFrame goes over a copy of the
 * list, collects the timers that have completed, then removes and announces them. Timers added
 * meanwhile wait in a queue and join after the pass. Because listeners may change the list at any
 * step, a timer is checked by id and pointer before it is handled.
 */
#include "toolkit/records/TimersController.h"

#include <stdexcept>

namespace toolkit {

using TimerPtr = TimersController::TimerPtr;

TimerPtr TimersController::AddTimer(const std::string& timerId, float durationInSeconds) {
  return AddTimer(timerId, std::make_shared<Timer>(timerId, durationInSeconds));
}

TimerPtr TimersController::AddTimer(const std::string& timerId, engine::DateTime startTimeUtc,
                                    float durationInSeconds) {
  return AddTimer(timerId, std::make_shared<Timer>(timerId, startTimeUtc,
                                                   static_cast<double>(durationInSeconds)));
}

// The id must equal the timer's own, by which the pass looks it up.
TimerPtr TimersController::AddTimer(const std::string& timerId, TimerPtr timer) {
  if (_updatingTimers) {
    // Lets a `Completed` listener start a timer of the same id: the old one is gone when the queue
    // is emptied. A duplicate id is found only then, and logged instead of thrown to the caller.
    _delayedTimers.emplace_back(timerId, timer);
    return timer;
  }
  if (!_activeTimers.emplace(timerId, timer).second) {
    std::string error = "A timer named " + timerId + " is running already";
    engine::Log::Error(error);
    throw std::invalid_argument(error);
  }
  TimerAdded.Invoke(timer.get());
  return timer;
}

TimerPtr TimersController::GetTimer(const std::string& id) const {
  auto found = _activeTimers.find(id);
  return found == _activeTimers.end() ? nullptr : found->second;
}

void TimersController::RemoveTimer(const std::string& timerId) {
  _activeTimers.erase(timerId);
}

void TimersController::CancelTimer(const std::string& id) {
  TimerPtr timer = GetTimer(id);
  if (!timer) return;
  timer->Cancel();
  TimerCancelled.Invoke(id);
  // A listener may have put another timer under this id, which must stay.
  if (IsRegistered(id, timer.get())) RemoveTimer(id);
}

void TimersController::CompleteTimer(const std::string& id) {
  TimerPtr timer = GetTimer(id);
  if (!timer) return;
  // Removed first, so that listeners find the id free.
  RemoveTimer(id);
  timer->Finish();
  TimerCompleted.Invoke(id);
}

void TimersController::ReduceDuration(const std::string& id, float secondsToReduce) {
  TimerPtr timer = GetTimer(id);
  if (!timer) return;
  // A timer that runs out here stays registered; the next pass removes it and raises
  // `TimerCompleted`.
  timer->ReduceDuration(secondsToReduce);
  TimerReduced.Invoke(id);
}

void TimersController::FastForwardTime(const std::string& id, float secondsToForward) {
  if (TimerPtr timer = GetTimer(id)) timer->ForwardTime(secondsToForward);
}

bool TimersController::IsRegistered(const std::string& id, const Timer* timer) const {
  auto found = _activeTimers.find(id);
  return found != _activeTimers.end() && found->second.get() == timer;
}

void TimersController::OnFrame() {
  _completedTimers.clear();
  _updatingTimers = true;
  // Listeners may remove timers, so the pass runs over a copy.
  _pass.clear();
  for (const auto& [id, timer] : _activeTimers) _pass.push_back(timer);
  for (const TimerPtr& timer : _pass) {
    // A listener of an earlier timer may have removed or replaced this one.
    if (!IsRegistered(timer->Id(), timer.get())) continue;
    timer->Update();
    if (timer->IsTimerCompleted()) _completedTimers.push_back(timer);
  }
  for (const TimerPtr& timer : _completedTimers) {
    if (!IsRegistered(timer->Id(), timer.get())) continue;
    RemoveTimer(timer->Id());
    TimerCompleted.Invoke(timer->Id());
  }
  _pass.clear();
  _updatingTimers = false;

  // The flag is already down, so AddTimer registers these instead of queueing them again.
  auto delayed = std::exchange(_delayedTimers, {});
  for (const auto& [id, timer] : delayed) {
    try {
      AddTimer(id, timer);
    } catch (const std::invalid_argument&) {
      // Logged; the others still join.
    }
  }
}

ENGINE_TYPE(TimersController) {
  TimersController::Describe(type);
}

}  // namespace toolkit
