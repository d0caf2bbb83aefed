#pragma once

#include <vector>

#include "engine/core/BoundEvent.h"
#include "engine/core/Component.h"

namespace engine {

struct TimedSignal {
  float time = 0;
  BoundEvent<> raised;
};

// Raises signals at their times, counted from when the object was activated, each time anew. What
// is seen meanwhile is the matter of animators below it.
class Timeline final : public Component {
 public:
  void OnEnable() override { StartRoutine(Run()); }

 private:
  ENGINE_DESCRIBED(Timeline);
  Routine Run();

  std::vector<TimedSignal> _signals;  // in order of time
};

}  // namespace engine
