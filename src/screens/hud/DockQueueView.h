#pragma once

#include "engine/core/Component.h"
#include "engine/ui/Label.h"
#include "inn/messages/GameplayMessages.h"
#include "toolkit/tweens/TweenUtilities.h"

namespace screens {

// How many guests wait at the dock behind those who are seen.
class DockQueueView final : public engine::Component {
 public:
  void OnStart() override;

 private:
  ENGINE_DESCRIBED(DockQueueView);
  void OnDockQueueChanged(toolkit::IEventPublisher*, const inn::DockQueueChanged& message);

  engine::Ref<toolkit::TweenUtilities> _countContainer;
  engine::Ref<engine::Label> _txtCount;
  engine::Ref<engine::SceneObject> _fullIndicator;
  int _previousCount = 0;
};

}  // namespace screens
