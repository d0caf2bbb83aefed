/*
 * Links the guestbook button and the review screen over the event bus. The button's parts follow
 * the controller's guestbook, and a click publishes that guestbook. The listener takes both this
 * request and the news of a fresh review, and opens the same pop-up for either, loaded in a
 * different way.
 */
#include "screens/guestbook/Guestbook.h"

#include "engine/core/SceneObject.h"
#include "inn/HotelController.h"
#include "screens/PopUps.h"
#include "screens/guestbook/GuestReviewView.h"

namespace screens {

using inn::HotelController;
using sim::GuestReviewsController;
using toolkit::EventBus;

ENGINE_TYPE(GuestbookButtonView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_buttonComponents);
  ENGINE_METHODS(OnButtonClicked);
}

ENGINE_TYPE(GuestReviewsListener) {
  type.Base<engine::Component>();
}

void GuestbookButtonView::OnStart() {
  auto* reviews = HotelController::Instance()->GuestReviewsController();
  // Without a controller nothing is followed, and the parts stay as they were.
  if (!reviews) return;
  reviews->GuestbookChanged.Add(this, &GuestbookButtonView::Refresh);
  // The first state is fetched by hand, as the subscription is for later changes.
  Refresh(reviews->CurrentGuestbook());
}

void GuestbookButtonView::Refresh(const sim::Guestbook& guestbook) {
  for (engine::SceneObject* part : _buttonComponents) {
    if (part) part->SetActive(!guestbook.Reviews.empty());
  }
}

void GuestbookButtonView::OnButtonClicked() {
  auto* reviews = HotelController::Instance()->GuestReviewsController();
  EventBus::Instance().PublishEvent(this, GuestReviewsController::OpenGuestbookTriggered{
                                              .Guestbook = reviews->CurrentGuestbook()});
}

void GuestReviewsListener::OnStart() {
  EventBus::Instance().SubscribeListener(this, &GuestReviewsListener::OnReview);
  EventBus::Instance().SubscribeListener(this, &GuestReviewsListener::OnGuestbook);
}

GuestReviewView* GuestReviewsListener::Open() {
  // One screen at a time: while it is open the caller gets null and drops its message. Null also
  // comes back when the pop-up can't be had or carries no GuestReviewView.
  if (_screen) return nullptr;
  auto* popUp = PopUps::Present("GuestReviewScreen");
  _screen = popUp ? popUp->Get<GuestReviewView>() : nullptr;
  return _screen;
}

void GuestReviewsListener::OnReview(toolkit::IEventPublisher*,
                                    const GuestReviewsController::GuestReviewTriggered& news) {
  if (auto* screen = Open()) screen->LoadNewReview(news.Review);
}

void GuestReviewsListener::OnGuestbook(
    toolkit::IEventPublisher*, const GuestReviewsController::OpenGuestbookTriggered& request) {
  // Checked before opening, because LoadGuestBook starts at the last review and an empty guestbook
  // has none.
  if (request.Guestbook.Reviews.empty()) return;
  if (auto* screen = Open()) screen->LoadGuestBook(request.Guestbook);
}

}  // namespace screens
