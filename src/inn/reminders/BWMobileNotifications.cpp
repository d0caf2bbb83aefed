/*
 * Schedules the inn's reminders when the game is paused and has them withdrawn on return.
 * `SendNotifications` works out the delivery times from the current tips and fishing waits, so
 * each pause plans afresh. Every reminder passes through `ScheduleNotification`, which takes its
 * texts and icons from the settings and hands it to the controller.
 */
#include "inn/reminders/BWMobileNotifications.h"

#include <algorithm>
#include <limits>

#include "engine/app/Platform.h"
#include "framework/texts/Localization.h"
#include "inn/Neighbours.h"
#include "inn/catalog/FurnitureData.h"
#include "inn/economy/TipsCalculator.h"
#include "inn/economy/TipsCounter.h"
#include "inn/reminders/MobileNotificationsController.h"

namespace inn {

ENGINE_TYPE(BWMobileNotifications) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_notificationsSettings, _counters);
}

namespace {

constexpr const char* kGroup = "default";
constexpr int kComeBackHours[] = {24, 48, 72};
constexpr double kFullCounterSeconds = 180;
constexpr float kShortestFishing = 600;  // seconds; shorter ones aren't worth a reminder

engine::DateTime InSeconds(double seconds) {
  return engine::Platform::Current().clock->UtcNow().AddSeconds(seconds);
}

double PerMinute(const TipsCounter& counter) {
  return counter.TipsCalculator() ? counter.TipsCalculator()->GetTipsPerMinute() : 0;
}

}  // namespace

void BWMobileNotifications::OnStart() {
  if (_notificationsSettings) _notificationsSettings->Initialize();
  MobileNotificationsController::Instance();
}

// The controller ignores the loss of focus, so what was just scheduled stays. On return it cancels
// everything.
void BWMobileNotifications::OnPause(bool paused) {
  if (paused) SendNotifications();
  MobileNotificationsController::Instance()->SetApplicationFocus(!paused);
}

void BWMobileNotifications::SendNotifications() {
  for (int hours : kComeBackHours) {
    ScheduleNotification(kGroup, "comeBack", InSeconds(hours * 3600.0));
  }
  ScheduleCounterReminder();
  ScheduleFishingReminder();
}

// A missing group, a group switched off or an unknown reminder is logged and dropped; the caller
// isn't told.
void BWMobileNotifications::ScheduleNotification(const std::string& groupId,
                                                 const std::string& notificationId,
                                                 engine::DateTime deliveryUtc) {
  const auto* group = _notificationsSettings ? _notificationsSettings->GetGroup(groupId) : nullptr;
  if (!group) return engine::Log::Error("Group not found " + groupId);
  if (!group->IsEnabled()) return engine::Log::Error("Notification disabled");
  const NotificationData* reminder = group->GetNotification(notificationId);
  if (!reminder) return engine::Log::Error("Notification not found");
  engine::Log::Info("Notification Scheduled: {} {}", reminder->Body(),
                    engine::ToText(deliveryUtc));
  using framework::Localization;
  // Title and body are text keys, so they are translated now, in the language in use at the pause.
  // The empty channel id makes the controller use its own channel.
  MobileNotificationsController::Instance()->ScheduleNotification(
      Localization::Get(reminder->Title()), Localization::Get(reminder->Body()), deliveryUtc,
      reminder->BadgeNumber(), reminder->Reschedule(), "", reminder->SmallIcon(),
      reminder->LargeIcon());
}

// Picks the counter with the most room left, and the later one on a tie. With rooms of 40 and 100
// the second is chosen; at 5 tips a minute it needs 20 minutes, so the reminder is due in 1200
// seconds.
void BWMobileNotifications::ScheduleCounterReminder() {
  const TipsCounter* chosen = nullptr;
  double room = 0;
  for (const auto& furniture : _counters) {
    const TipsCounter* counter = TipsCounter::GetCounter(furniture->Name());
    if (!counter || counter->TipsCapacity() <= 0) continue;
    double free = counter->TipsCapacity() - counter->Tips();
    // One that earns nothing never fills.
    if ((free > 0 && PerMinute(*counter) <= 0) || (chosen && free < room)) continue;
    chosen = counter;
    room = free;
  }
  if (!chosen) return engine::Log::Error("Counter not found");
  // The loop skipped counters that have room but earn nothing, so the rate divided by is above
  // zero. If even the chosen counter has no room, all candidates are full and the fixed delay
  // applies.
  double delay = room > 0 ? room / PerMinute(*chosen) * 60 : kFullCounterSeconds;
  ScheduleNotification(kGroup, "tipsFull", InSeconds(delay));
}

void BWMobileNotifications::ScheduleFishingReminder() {
  std::vector<float> waits = Neighbours::Current().fishingWaits();
  // Works on a copy of the waits. Of 120, 900 and 2400 seconds the first is removed and 900 is
  // chosen.
  std::erase_if(waits, [](float seconds) { return seconds < kShortestFishing; });
  auto first = std::ranges::min_element(waits);
  // The end must be tested before the value is read, since the list may be empty by now. A wait of
  // exactly 600 seconds is dropped here too.
  if (first == waits.end() || *first <= kShortestFishing) return;
  ScheduleNotification(kGroup, "fishBit", InSeconds(static_cast<double>(*first)));
}

}  // namespace inn
