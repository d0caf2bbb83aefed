#pragma once

#include "engine/core/Component.h"
#include "toolkit/core/EventBus.h"

namespace screens {

// Tells the player, again and again, when progress can't be stored for long.
class SaveWarning : public engine::Component, public toolkit::IEventPublisher {
 public:
  void OnStart() override { StartRoutine(Watch()); }

 private:
  engine::Routine Watch();
};

}  // namespace screens
