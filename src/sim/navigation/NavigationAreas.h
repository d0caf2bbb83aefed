#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "inn/messages/GameplayMessages.h"
#include "toolkit/core/EventBus.h"

namespace sim {

// Every area that has started, in that order.
class NavigationAreas : public engine::Component {
 public:
  std::vector<engine::Ref<Area>> _navigationAreas;

  void OnCreate() override;

 private:
  void OnAreaLoaded(toolkit::IEventPublisher*, const inn::NavigationEvents::AreaLoaded& message);
};

}  // namespace sim
