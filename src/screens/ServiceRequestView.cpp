/*
 * Turns a tap on the request into a StaffRequested event for the guest that Initialize was given,
 * then counts the tap in four statistics.
 */
#include "screens/ServiceRequestView.h"

#include "inn/messages/GameplayMessages.h"
#include "sim/guests/NormalGuestHolder.h"
#include "toolkit/records/StatisticsController.h"

namespace screens {

ENGINE_TYPE(ServiceRequestView) {
  type.Base<engine::Component>();
  ENGINE_METHODS(OnRequestClicked);
}

void ServiceRequestView::Initialize(sim::NormalGuestHolder* guest) {
  _guest = guest;
}

void ServiceRequestView::OnRequestClicked() {
  // Initialize has to come before the first tap, since the event carries _guest as it stands.
  toolkit::EventBus::Instance().PublishEvent(this, inn::StaffRequested{.Guest = _guest});
  auto* statistics = toolkit::StatisticsController::Instance();
  statistics->ReportStatistic("TakeOrders", 1);
  statistics->ReportStatistic("FeverTakeOrders", 1);
  statistics->ReportPersistentStatistic("AchievementRoomService", 1);
  statistics->ReportPersistentStatistic("DailyRoomService", 1);
}

}  // namespace screens
