#pragma once

#include <memory>
#include <string>

#include "engine/core/Component.h"
#include "toolkit/records/Timer.h"

namespace engine {
class Label;
}

namespace toolkit {

// Shows how long a named timer still runs.
class TimerListener : public engine::Component {
 public:
  // Finds nothing before the timer's owner has added it.
  void LoadTimer();

 private:
  ENGINE_DESCRIBED(TimerListener);
  void OnUpdated(Timer::UpdateArgs args);
  // The text keeps its last value.
  void Forget() { _ofTimer.End(); }

  std::string _timerId;
  engine::Ref<engine::Label> _txtTimer;
  double _lastUpdate = 0;
  engine::Listening _ofTimer;
};

}  // namespace toolkit
