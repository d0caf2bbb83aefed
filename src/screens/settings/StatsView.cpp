/*
 * Presents the `StatsScreen` pop-up for each `OpenStatsRequested` event on the bus, which it
 * listens to from its start on.
 */
#include "screens/settings/StatsView.h"

#include "screens/PopUps.h"

namespace screens {

ENGINE_TYPE(StatsView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_screen);
}

void StatsView::OnStart() {
  PopUps::MoveBeside(_screen, *this);
  toolkit::EventBus::Instance().SubscribeListener(this, &StatsView::OnStatsRequested);
}

void StatsView::OnStatsRequested(toolkit::IEventPublisher*, const inn::OpenStatsRequested&) {
  PopUps::Present("StatsScreen");
}

}  // namespace screens
