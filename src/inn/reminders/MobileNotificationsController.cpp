/*
 * Hands reminders to the device and clears them once the player is back. `InitializeSingleton`
 * starts `Prepare`, which settles and registers the channel, removes what an earlier run left and
 * asks for permission. Later calls to `ScheduleNotification` fall back on that channel when they
 * name none.
 */
#include "inn/reminders/MobileNotificationsController.h"

#include "engine/app/Platform.h"
#include "framework/save/KeysFile.h"

namespace inn {

ENGINE_TYPE(MobileNotificationsController) {
  MobileNotificationsController::Describe(type);
  ENGINE_FIELDS(_notificationChannelId, _notificationChannelName, _notificationChannelDescription);
}

namespace {

engine::LocalNotifications& Device() {
  return *engine::Platform::Current().device.notifications;
}

// Text of blanks only counts as missing. The result refers to one of the arguments, so it must not
// outlive them.
const std::string& OrElse(const std::string& text, const std::string& other) {
  return text.find_first_not_of(" \t\r\n") == std::string::npos ? other : text;
}

}  // namespace

void MobileNotificationsController::InitializeSingleton() {
  SetAsPersistentSingleton();
  StartRoutine(Prepare());
}

engine::Routine MobileNotificationsController::Prepare() {
  const std::string game = DazozEvuvazade::KeysFile::ProjectName;
  // Written back to the field so that `ScheduleNotification` falls back on the very id that is
  // registered next.
  _notificationChannelId = OrElse(_notificationChannelId, game);
  Device().RegisterChannel({.id = _notificationChannelId,
                            .name = OrElse(_notificationChannelName, game),
                            .description = OrElse(_notificationChannelDescription, game)});
  Device().CancelAll();
  DismissNotifications();
  // The answer is polled once a frame, so the game keeps running while the player decides.
  Device().RequestPermission();
  while (Device().PermissionState() == engine::Permission::Pending) co_await engine::NextFrame();
}

void MobileNotificationsController::ScheduleNotification(
    const std::string& title, const std::string& body, engine::DateTime deliveryUtc,
    std::optional<int> badgeNumber, bool reschedule, const std::string& channelId,
    const std::string& smallIcon, const std::string& largeIcon) {
  Device().Schedule({.title = title,
                     .body = body,
                     .deliveryUtc = deliveryUtc,
                     .channel = OrElse(channelId, _notificationChannelId),
                     .badge = badgeNumber,
                     .smallIcon = smallIcon,
                     .largeIcon = largeIcon,
                     .reschedule = reschedule});
}

void MobileNotificationsController::SetApplicationFocus(bool hasFocus) {
  // Pausing also ends up here, right after the reminders were scheduled; going on would cancel
  // them.
  if (!hasFocus) return;
  Device().CancelAll();
  DismissNotifications();
}

// Clears only what was already shown, and the badge. Pending reminders need `CancelAll`, which is
// why the callers in this class run both.
void MobileNotificationsController::DismissNotifications() {
  Device().DismissDelivered();
  Device().SetBadge(0);
}

}  // namespace inn
