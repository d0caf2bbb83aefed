#include "engine/motion/Timeline.h"

#include "engine/core/Time.h"

namespace engine {

ENGINE_TYPE(TimedSignal) {
  ENGINE_FIELDS(time, raised);
}
ENGINE_TYPE(Timeline) {
  ENGINE_FIELDS(_signals);
}

Routine Timeline::Run() {
  const double start = Time::Now();
  for (size_t i = 0; i < _signals.size(); ++i) {
    // Also for a time already past: a signal may have deactivated the object.
    co_await Seconds(start + _signals[i].time - Time::Now());
    _signals[i].raised.Invoke();
  }
}

}  // namespace engine
