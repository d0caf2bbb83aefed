#pragma once

#include "toolkit/core/EventBus.h"
#include "toolkit/core/StageSingleton.h"

namespace toolkit {

// Tells on the event bus when the screen got another size, with a first word at its own start.
// Ask for its `Instance` before you subscribe.
class ScreenChangesReporter : public StageSingleton<ScreenChangesReporter>, public IEventPublisher {
 public:
  struct ScreenChanged : IEvent {};

 protected:
  void InitializeSingleton() override;

 private:
  engine::Routine Watch();

  engine::Vec2 _previousScreen;
  engine::Rect _previousSafeArea;
};

}  // namespace toolkit
