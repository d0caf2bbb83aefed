/*
 * Checks which reminders reach the device when the game is paused, and that resuming clears them.
 * The fixture reads the device's pending list as hours from now, so the tests can compare delivery
 * times without dates. Further tests switch a group off and restart, and post single notifications
 * with and without a known age.
 */
#include "LivingInn.h"
#include "engine/platform/LocalDevice.h"
#include "inn/Neighbours.h"
#include "inn/economy/TipsCalculator.h"
#include "inn/economy/TipsCounter.h"
#include "inn/reminders/NotificationManager.h"
#include "inn/reminders/NotificationsSettings.h"

namespace inn {
namespace {

class ReminderTest : public LivingInn {
 protected:
  engine::LocalNotificationCentre& Device() {
    // The cast is to a reference, so a platform with another kind of notification centre throws
    // here instead of giving null.
    return dynamic_cast<engine::LocalNotificationCentre&>(*platform->device.notifications);
  }
  // Hours from now, by the text's key.
  std::multimap<std::string, double> Pending() {
    // A multimap, because several reminders can share an icon: the three that call the player back
    // are all under icon_guest.
    std::multimap<std::string, double> found;
    for (const auto& [number, next] : Device().pending) {
      found.emplace(next.largeIcon, (next.deliveryUtc - platform->clock->UtcNow()).TotalHours());
    }
    return found;
  }
  static NotificationsSettings* Settings() {
    return engine::Assets::Load<NotificationsSettings>("inn/Reminders");
  }
};

TEST_F(ReminderTest, AreScheduledWhileThePlayerIsAway) {
  economy->SetSoftCurrency(1e6);
  ASSERT_TRUE(Buy(Item("rooms/Furniture/ReceptionCounter"), 0));
  auto* counter = TipsCounter::GetCounter("ReceptionCounter");
  counter->SetTips(0);
  // Time to fill the emptied counter: capacity divided by tips per minute gives minutes, and 60
  // turns them into hours.
  double hours = counter->TipsCapacity() / counter->TipsCalculator()->GetTipsPerMinute() / 60;
  // Waits in seconds. The 550 is passed over and 900 gives the expected reminder, 900 / 3600 =
  // 0.25 hours.
  Neighbours::Current().fishingWaits = [] { return std::vector{550.0f, 900.0f, 1800.0f}; };

  run->Pause(true);
  auto pending = Pending();
  // Three calls to come back, one for the tips and one for the fish.
  ASSERT_EQ(pending.size(), 5u);
  auto comeBack = pending.equal_range("icon_guest");
  std::vector<double> times;
  for (auto it = comeBack.first; it != comeBack.second; ++it) times.push_back(it->second);
  EXPECT_THAT(times, testing::ElementsAre(24, 48, 72));
  EXPECT_NEAR(pending.find("icon_tips")->second, hours, 0.001);
  EXPECT_EQ(pending.find("icon_fish")->second, 0.25);

  // Only the device is moved on by 25 hours. The call at 24 hours, the tips and the fish are then
  // delivered, while those at 48 and 72 still wait for the resume to clear them.
  Device().Update(platform->clock->UtcNow().AddHours(25));
  EXPECT_EQ(Device().delivered.size(), 3u);
  run->Pause(false);
  EXPECT_TRUE(Device().pending.empty());
  EXPECT_TRUE(Device().delivered.empty());
  EXPECT_EQ(Device().badge, 0);

  // A full counter, and a line that bites too soon to be worth a word.
  counter->SetTips(counter->TipsCapacity());
  Neighbours::Current().fishingWaits = [] { return std::vector{600.0f}; };
  run->Pause(true);
  EXPECT_EQ(Pending().count("icon_fish"), 0u);
  // A counter that is full already still gets its reminder after 0.05 hours, which is three
  // minutes, and not at once.
  EXPECT_NEAR(Pending().find("icon_tips")->second, 0.05, 1e-6);
}

TEST_F(ReminderTest, SwitchedOffStayAway) {
  Settings()->TurnOnGroup("default", false);
  Reopen();
  // Capturing starts after the restart, so errors logged while reopening do not enter the count.
  engine::LogCapture log;
  run->Pause(true);
  EXPECT_TRUE(Pending().empty());
  EXPECT_EQ(std::ranges::count(log.Texts(engine::LogLevel::Error), "Notification disabled"), 3);
}

TEST_F(ReminderTest, SingleNotificationsAskForTheAge) {
  auto* manager = (new engine::SceneObject("Manager"))->Add<NotificationManager>();
  auto post = [&] { manager->CreateNotification(60, "", "Hello", "daily_notify"); };
  post();
  EXPECT_TRUE(Device().pending.empty());
  platform->preferences.SetInt("PlayerAge", 30);
  // With the age known, registration decides: the same post is refused after unregistering and
  // accepted after registering again.
  manager->UnRegisterFromNotifications();
  post();
  EXPECT_TRUE(Device().pending.empty());
  manager->RegisterNotificationTypes();
  post();
  ASSERT_EQ(Device().pending.size(), 1u);
  EXPECT_TRUE(Device().pending.begin()->second.repeatsDaily);
  // The pending body is this line and not the "Hello" handed to post.
  EXPECT_EQ(Device().pending.begin()->second.body, "ti tiri tiri ti ri... umh!");
}

}  // namespace
}  // namespace inn
