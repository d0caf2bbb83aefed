/*
 * Adds up frame times in a routine until the duration is reached, then raises the event. A
 * duration of zero or less raises it without awaiting a frame.
 */
#include "toolkit/records/TimedEventTrigger.h"

#include "engine/core/GameRun.h"

namespace toolkit {

float TimedEventTrigger::GetDeltaTime() const {
  return _useScaledDeltaTime ? engine::Time::Delta() : engine::Time::UnscaledDelta();
}

engine::Routine TimedEventTrigger::Run(float duration) {
  for (float elapsed = 0; elapsed < duration; elapsed += GetDeltaTime()) {
    co_await engine::NextFrame();
  }
  TimerCompleted.Invoke();
}

ENGINE_TYPE(TimedEventTrigger) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(TimerCompleted, _useScaledDeltaTime, _runOnEnable, _defaultDuration);
  // The typed pointer picks the overload without parameters.
  void (TimedEventTrigger::*run)() = &TimedEventTrigger::RunTimer;
  type.Method("RunTimer", run);
}

}  // namespace toolkit
