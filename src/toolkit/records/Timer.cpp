/*
 * Works out the elapsed time afresh at each Update, from the start time plus the forwarded
 * seconds, so missed updates lose nothing. Started 50 seconds ago and forwarded by 10, a 60-second
 * timer completes.
 */
#include "toolkit/records/Timer.h"

#include "engine/app/Platform.h"

namespace toolkit {

static engine::DateTime UtcNow() {
  return engine::Platform::Current().clock->UtcNow();
}

Timer::Timer(std::string id, float durationInSeconds)
    : Timer(std::move(id), UtcNow(), static_cast<double>(durationInSeconds)) {}

Timer::Timer(std::string id, engine::DateTime startingTime, double durationInSeconds)
    : _id(std::move(id)), _startingTime(startingTime), _durationInSeconds(durationInSeconds) {}

void Timer::Update() {
  if (_isTimerCompleted) return;
  _elapsedSeconds = (UtcNow() - _startingTime).TotalSeconds() + _fastForwardSeconds;
  if (_durationInSeconds <= _elapsedSeconds) {
    Finish();
  } else {
    Updated.Invoke({_durationInSeconds, _elapsedSeconds});
  }
}

void Timer::ReduceDuration(float secondsToReduce) {
  _durationInSeconds -= static_cast<double>(secondsToReduce);
  // A cut that uses up the remaining time raises `Completed` before `Reduced`.
  Update();
  Reduced.Invoke();
}

void Timer::ForwardTime(float secondsToAdd) {
  _fastForwardSeconds += static_cast<double>(secondsToAdd);
  Update();
}

void Timer::Finish() {
  // Set before the listeners run, so an Update called from one of them returns at once.
  _isTimerCompleted = true;
  Completed.Invoke();
}

}  // namespace toolkit
