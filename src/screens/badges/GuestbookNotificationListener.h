#pragma once

#include "screens/badges/BadgeSource.h"
#include "sim/guests/Guestbook.h"

namespace screens {

// The newest review has yet to be thanked for.
class GuestbookNotificationListener final : public BadgeSource {
 public:
  void OnEnable() override;

 private:
  engine::Routine Begin();
  void CheckNotifications(const sim::Guestbook& guestbook) {
    Raise(guestbook.HasUnclaimedReview());
  }
};

}  // namespace screens
