#pragma once

#include "engine/core/BoundEvent.h"
#include "engine/core/Component.h"

namespace toolkit {

// Raises an event after some seconds of game time. Disabling it ends its runs.
class TimedEventTrigger : public engine::Component {
 public:
  // Each call starts a run of its own.
  void RunTimer() { RunTimer(_defaultDuration); }
  void RunTimer(float duration) { StartRoutine(Run(duration)); }
  float GetDeltaTime() const;

  void OnEnable() override {
    if (_runOnEnable) RunTimer();
  }

  engine::BoundEvent<> TimerCompleted;

 private:
  ENGINE_DESCRIBED(TimedEventTrigger);
  engine::Routine Run(float duration);

  bool _useScaledDeltaTime = false;
  bool _runOnEnable = false;
  float _defaultDuration = 0;
};

}  // namespace toolkit
