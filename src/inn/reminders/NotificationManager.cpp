/*
 * Posts single notifications straight to the device, subject to switches in the stored
 * preferences. A delay in seconds is turned into a local time and passed to the other overload,
 * which alone checks the switches and converts to UTC. Registering for notifications only sets a
 * stored flag, while `RegisterNotifications` creates the channel that a post names by its `id`.
 */
#include "inn/reminders/NotificationManager.h"

#include "engine/app/Platform.h"
#include "engine/platform/Log.h"

namespace inn {

ENGINE_TYPE(NotificationManager) {
  type.Base<engine::Component>();
}

namespace {

constexpr const char* kRegisteredKey = "NotifcationsRegistered";  // as it is stored
// Serves both as the default and as the limit: a missing age reads as 100 and blocks posting, as
// does any higher value, while 99 passes.
constexpr int kUnknownAge = 100;

engine::Preferences& Stored() {
  return engine::Platform::Current().preferences;
}
engine::LocalNotifications& Device() {
  return *engine::Platform::Current().device.notifications;
}

}  // namespace

void NotificationManager::CreateNotification(int secondsToWait, const std::string& message,
                                             const std::string& title, const std::string& id,
                                             const std::string& sound) {
  engine::DateTime now = engine::Platform::Current().clock->LocalNow();
  CreateNotification(now.AddSeconds(secondsToWait), message, title, id, sound);
}

void NotificationManager::CreateNotification(engine::DateTime delivery, const std::string& message,
                                             const std::string& title, const std::string& id,
                                             const std::string&) {
  const engine::Clock& clock = *engine::Platform::Current().clock;
  // A refused notification is dropped without a log line or a result. A delivery time already past
  // is refused as well; one equal to the present moment passes.
  if (Stored().GetInt("PlayerAge", kUnknownAge) >= kUnknownAge ||
      Stored().GetInt("NOTIFLOCK") == 1 || !AreRegistered() || delivery < clock.LocalNow()) {
    return;
  }
  // The device wants UTC: 18:00 local time, two hours ahead of UTC, becomes 16:00. An empty
  // message gets a filler text, whereas an empty title is passed on as it is.
  Device().Schedule({.title = title,
                     .body = message.empty() ? "ti tiri tiri ti ri... umh!" : message,
                     .deliveryUtc = delivery - clock.LocalOffset(),
                     .channel = id,
                     .smallIcon = "notifications_box",
                     .repeatsDaily = id == "daily_notify"});
  engine::Log::Info("Notification Registered");
}

void NotificationManager::RegisterNotifications(const std::string& channelId,
                                                const std::string& name,
                                                const std::string& description) {
  Device().RegisterChannel({.id = channelId, .name = name, .description = description});
  engine::Log::Info("Channel {} created", channelId);
}

// Without a stored value the answer is yes, so notifications are on until
// `UnRegisterFromNotifications` stores 0.
bool NotificationManager::AreRegistered() {
  return Stored().GetInt(kRegisteredKey, 1) != 0;
}

void NotificationManager::RegisterNotificationTypes() {
  Stored().SetInt(kRegisteredKey, 1);
}

// Stops later posts only; what is already scheduled stays until `CancelNotifications`.
void NotificationManager::UnRegisterFromNotifications() {
  Stored().SetInt(kRegisteredKey, 0);
}

// Uses the same device service as the inn's reminders, so those are cancelled too.
void NotificationManager::CancelNotifications() {
  Device().CancelAll();
  engine::Log::Info("Cancel Notifications");
}

// Waits two seconds before asking, then checks once a frame for the answer, which is only logged.
engine::Routine NotificationManager::RequestPermission() {
  co_await engine::Seconds(2);
  Device().RequestPermission();
  while (Device().PermissionState() == engine::Permission::Pending) co_await engine::NextFrame();
  bool granted = Device().PermissionState() == engine::Permission::Granted;
  engine::Log::Info(granted ? "Permission granted" : "Permission denied");
}

}  // namespace inn
