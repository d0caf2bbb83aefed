/*
 * Declares the single object through which the inn's reminders reach the device, with the channel
 * they are posted on.
 */
#pragma once

#include "engine/platform/DeviceServices.h"
#include "toolkit/core/StageSingleton.h"

namespace inn {

// The way to the device's notifications. What is scheduled counts until the player comes back.
class MobileNotificationsController
    : public toolkit::StageSingleton<MobileNotificationsController> {
 public:
  // An empty or blank `channelId` stands for the controller's own channel. The delivery time is in
  // UTC.
  void ScheduleNotification(const std::string& title, const std::string& body,
                            engine::DateTime deliveryUtc, std::optional<int> badgeNumber,
                            bool reschedule, const std::string& channelId,
                            const std::string& smallIcon, const std::string& largeIcon);
  void SetApplicationFocus(bool hasFocus);
  void DismissNotifications();

 protected:
  void InitializeSingleton() override;

 private:
  ENGINE_DESCRIBED(MobileNotificationsController);
  engine::Routine Prepare();

  // Authored data may override these three; one left blank there is replaced by the project's
  // name.
  std::string _notificationChannelId = "game_channel0";
  std::string _notificationChannelName = "Default Game Channel";
  std::string _notificationChannelDescription = "Game Notifications";
};

}  // namespace inn
