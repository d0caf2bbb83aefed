#include "screens/badges/GuestbookNotificationListener.h"

#include "inn/HotelController.h"
#include "sim/guests/GuestReviewsController.h"

namespace screens {

using inn::HotelController;

ENGINE_TYPE(GuestbookNotificationListener) {
  type.Base<engine::Component>();
}

void GuestbookNotificationListener::OnEnable() {
  StartRoutine(Begin());
}

engine::Routine GuestbookNotificationListener::Begin() {
  while (!HotelController::IsInstanceAvailable()) co_await engine::NextFrame();
  auto* reviews = HotelController::Instance()->GuestReviewsController();
  if (!reviews) co_return;
  CheckNotifications(reviews->CurrentGuestbook());
  reviews->GuestbookChanged.Add(this, &GuestbookNotificationListener::CheckNotifications);
}

void GuestbookNotificationListener::OnDisable() {
  if (!HotelController::IsInstanceAvailable()) return;
  if (auto* reviews = HotelController::Instance()->GuestReviewsController()) {
    reviews->GuestbookChanged.Remove(this, &GuestbookNotificationListener::CheckNotifications);
  }
}

}  // namespace screens
