#pragma once

#include "engine/core/Component.h"
#include "engine/platform/DateTime.h"

namespace inn {

// Posts single notifications that don't belong to the inn's reminders; `Tovra::Notifications()`.
// Nothing is posted while the player's age is unknown, or once the player switched them off.
class NotificationManager : public engine::Component {
 public:
  void Init() {}

  // `id` names the channel; "daily_notify" repeats every day. The sound isn't used.
  void CreateNotification(int secondsToWait, const std::string& message, const std::string& title,
                          const std::string& id, const std::string& sound = "");
  // By the device's local time.
  void CreateNotification(engine::DateTime delivery, const std::string& message,
                          const std::string& title, const std::string& id,
                          const std::string& sound = "");
  void RegisterNotifications(const std::string& channelId, const std::string& name,
                             const std::string& description);
  static bool AreRegistered();
  void RegisterNotificationTypes();
  void UnRegisterFromNotifications();
  void CancelNotifications();
  engine::Routine RequestPermission();
};

}  // namespace inn
