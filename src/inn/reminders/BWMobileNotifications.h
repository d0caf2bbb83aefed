#pragma once

#include "engine/core/Component.h"
#include "engine/platform/DateTime.h"
#include "inn/reminders/NotificationsSettings.h"

namespace inn {

class FurnitureData;

// Reminds the player of the inn while the game is closed: some time after leaving, when the tips are
// full and when a fish bites.
class BWMobileNotifications : public engine::Component {
 public:
  void ScheduleNotification(const std::string& groupId, const std::string& notificationId,
                            engine::DateTime deliveryUtc);

  void OnStart() override;
  void OnPause(bool paused) override;

 private:
  ENGINE_DESCRIBED(BWMobileNotifications);
  void SendNotifications();
  void ScheduleCounterReminder();
  void ScheduleFishingReminder();

  engine::Ref<NotificationsSettings> _notificationsSettings;
  std::vector<engine::Ref<FurnitureData>> _counters;  // those whose tips matter
};

}  // namespace inn
