#pragma once

#include "engine/core/Component.h"
#include "inn/economy/ProgressionData.h"
#include "toolkit/core/EventBus.h"

namespace screens {

// Base of what shows the inn's level: follows it while enabled, once it is known. A tap asks for
// the statistics.
class ProgressionView : public engine::Component, public toolkit::IEventPublisher {
 public:
  void OnOpenStatsClicked();

  void OnEnable() override;

 protected:
  // At first, and at every change of level or progress.
  virtual void OnProgressionUpdated(inn::ProgressionData& progression) = 0;

 private:
  ENGINE_DESCRIBED(ProgressionView);
  engine::Routine Follow();
};

}  // namespace screens
