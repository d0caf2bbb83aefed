#pragma once

#include "engine/core/Component.h"
#include "toolkit/core/EventBus.h"

namespace screens {

// Tells the player, once, when progress can't be stored.
class SaveWarning : public engine::Component, public toolkit::IEventPublisher {
 public:
  void OnEnable() override { StartRoutine(Watch()); }

 private:
  engine::Routine Watch();
  bool _hasTold = false;
};

}  // namespace screens
