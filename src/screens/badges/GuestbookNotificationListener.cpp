/*
 * Waits until the hotel exists, then sets the badge from the guestbook and again whenever it
 * changes. Without a reviews controller the routine ends and the badge stays as it was.
 */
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
  // Checked by hand first, as the event tells of later changes.
  CheckNotifications(reviews->CurrentGuestbook());
  reviews->GuestbookChanged.Add(WhileEnabled(this),
                                &GuestbookNotificationListener::CheckNotifications);
}

}  // namespace screens
