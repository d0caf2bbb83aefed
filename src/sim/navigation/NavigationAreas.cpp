/*
 * Subscribes to the event bus on creation and adds the area of each `AreaLoaded` message to the
 * end of the list; nothing here removes one.
 */
#include "sim/navigation/NavigationAreas.h"

#include "sim/navigation/Area.h"

namespace sim {

ENGINE_TYPE(NavigationAreas) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_navigationAreas);
}

void NavigationAreas::OnCreate() {
  toolkit::EventBus::Instance().SubscribeListener(this, &NavigationAreas::OnAreaLoaded);
}

void NavigationAreas::OnAreaLoaded(toolkit::IEventPublisher*,
                                   const inn::NavigationEvents::AreaLoaded& message) {
  _navigationAreas.push_back(message.Area);
}

}  // namespace sim
