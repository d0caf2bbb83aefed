#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "sim/guests/GuestReviewsController.h"

namespace screens {

class GuestReviewView;

// Opens the guestbook. It is not shown before the first review.
class GuestbookButtonView final : public engine::Component, public toolkit::IEventPublisher {
 public:
  void OnButtonClicked();

  void OnStart() override;

 private:
  ENGINE_DESCRIBED(GuestbookButtonView);
  void Refresh(const sim::Guestbook& guestbook);
  std::vector<engine::Ref<engine::SceneObject>> _buttonComponents;
};

// Shows each new review, and the guestbook when it is asked for.
class GuestReviewsListener final : public engine::Component {
 public:
  void OnStart() override;

 private:
  void OnReview(toolkit::IEventPublisher*,
                const sim::GuestReviewsController::GuestReviewTriggered& news);
  void OnGuestbook(toolkit::IEventPublisher*,
                   const sim::GuestReviewsController::OpenGuestbookTriggered& request);
  GuestReviewView* Open();

  engine::Ref<GuestReviewView> _screen;
};

}  // namespace screens
