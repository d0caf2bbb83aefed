/*
 * Checks the game's clock and what hangs on it: the date as moved by overrides and snapshots, work
 * and tasks run by the manager, the division of a day, server replies, remaining times as text,
 * and dates kept by name. The platform clock is set and advanced by hand, so days pass at once.
 * Some tests write preferences directly to stand for what an earlier run left behind.
 */
#include <gmock/gmock.h>

#include <thread>

#include "TestGame.h"
#include "engine/platform/Log.h"
#include "engine/platform/Utf8.h"
#include "framework/time/CastleTime.h"
#include "framework/time/DateEvents.h"
#include "framework/time/NTimeManager.h"
#include "framework/time/TimeConfiguration.h"
#include "framework/time/TimerUtils.h"

namespace framework {
namespace {

using engine::DateTime;
using engine::TimeSpan;

class GameTime : public engine::TestGame {
 protected:
  void SetLocal(DateTime date) { platform->Manual()->SetUtcNow(date); }
  NTimeManager* manager = (new engine::SceneObject("time"))->Add<NTimeManager>();
};

class Alarm : public engine::Component {
 public:
  void Ring() { ++rings; }
  int rings = 0;
};
ENGINE_TYPE(Alarm) {}

TEST_F(GameTime, MovesWithOverridesAndSnapshots) {
  SetLocal(DateTime(2026, 3, 7, 9, 0, 0));
  EXPECT_EQ(NTimeManager::CurrentTime(), DateTime(2026, 3, 7, 9, 0, 0));
  NTimeManager::OverwriteCurrentTime(TimeSpan::FromHours(30));
  EXPECT_EQ(NTimeManager::CurrentTime(), DateTime(2026, 3, 8, 15, 0, 0));
  EXPECT_EQ(NTimeManager::Today(), DateTime(2026, 3, 8));
  // An override replaces the one before: 9:00 less one hour is still March 7, whereas 30 - 1 hours
  // would lead to March 8.
  NTimeManager::OverwriteCurrentTime(TimeSpan::FromHours(-1));
  EXPECT_EQ(NTimeManager::Today(), DateTime(2026, 3, 7));
  NTimeManager::OverwriteCurrentTime(TimeSpan());

  // The snapshot pairs a game date with the real time it was taken at. The clock stands 24 h after
  // that real time, so the game date is 24 h on as well.
  platform->preferences.SetText("SnapShotDateTime", "2025-12-24 08:00:00.0000000");
  platform->preferences.SetText("SnapShotRealTime", "2026-03-06 09:00:00.0000000");
  EXPECT_EQ(NTimeManager::CurrentTime(), DateTime(2025, 12, 25, 8, 0, 0));
  EXPECT_EQ(NTimeManager::Today(), DateTime(2025, 12, 25));
  // An override counts from the snapshot's own date: 8:00 plus one hour, without the day and the
  // minute passed since.
  NTimeManager::OverwriteCurrentTime(TimeSpan::FromHours(1));
  platform->Advance(60);
  EXPECT_EQ(NTimeManager::CurrentTime(), DateTime(2025, 12, 24, 9, 0, 0));
  NTimeManager::OverwriteCurrentTime(TimeSpan());
  // A snapshot that can't be read is passed over, which leaves the platform's 9:00 plus the 60 s
  // advanced.
  platform->preferences.SetText("SnapShotDateTime", "yesterday");
  EXPECT_EQ(NTimeManager::CurrentTime(), DateTime(2026, 3, 7, 9, 1, 0));
}

TEST_F(GameTime, RunsWorkOfOtherThreadsInTheNextFrame) {
  std::string done;
  std::thread([&] {
    // An exception is logged and does not keep the work queued behind it from running.
    manager->ExecuteInUpdate([] { throw std::runtime_error("broken"); });
    manager->ExecuteInUpdate([&] {
      done += "a";
      // Queued while the queue is being worked off, so it waits for the next frame.
      manager->ExecuteInUpdate([&] { done += "b"; });
    });
  }).join();
  EXPECT_EQ(done, "");
  engine::LogCapture log;
  Frame();
  EXPECT_EQ(done, "a");
  EXPECT_TRUE(log.Has(engine::LogLevel::Error, "broken"));
  Frame();
  EXPECT_EQ(done, "ab");
}

TEST_F(GameTime, RunsTasksAtTheirDates) {
  auto* alarm = (new engine::SceneObject("alarm"))->Add<Alarm>();
  DateTime now = NTimeManager::CurrentTime();
  manager->ScheduleNewTask(alarm, &Alarm::Ring, now);
  EXPECT_EQ(alarm->rings, 1);
  manager->ScheduleNewTask(alarm, &Alarm::Ring, now.AddSeconds(90));
  manager->ScheduleNewTask(alarm, &Alarm::Ring, now.AddSeconds(100));
  manager->ScheduleNewTask(alarm, &Alarm::Ring, now.AddDays(60));
  // Five tasks are scheduled in this test and three ring, so the three removals take away two. The
  // one at 90 s is gone, as nothing rings by 99 s, while the one at 100 s has rung by 102 s.
  manager->RemoveActiveTask(alarm, &Alarm::Ring);
  manager->RemoveActiveTask(alarm, &Alarm::Ring);
  Play(99, 1);
  EXPECT_EQ(alarm->rings, 1);
  Play(3, 1);
  EXPECT_EQ(alarm->rings, 2);
  manager->ScheduleNewTask(alarm, &Alarm::Ring, now.AddDays(50));
  manager->RemoveActiveTask(alarm, &Alarm::Ring);
  platform->Advance(61 * 86400.0);
  Play(0.1);
  EXPECT_EQ(alarm->rings, 3);
}

TEST_F(GameTime, DividesTheDay) {
  TimeConfiguration* config = NTimeManager::Config();
  ASSERT_TRUE(config);
  EXPECT_EQ(config->GetArrangedTimeDay().size(), 24u);
  EXPECT_EQ(config->GetPeriobByBlockIndex(config->dayDuration), eDayPeriods::none);
  EXPECT_EQ(config->GetPeriobByBlockIndex(config->dayDuration - 1), eDayPeriods::Night);
  EXPECT_EQ(config->GetCurrentTimePeriod(DateTime(2026, 3, 7, 21, 30, 0)), 21);
}

TEST_F(GameTime, ReadsServersReplies) {
  std::array<unsigned char, 48> reply{0x1C};
  EXPECT_FALSE(CastleTime::ReadReply(reply, 2026));
  // The seconds stand in bytes 40 to 43, highest first, and the fraction follows: 0x80 at its top
  // is half a second, hence the 500 ms.
  reply[40] = 0x83;  // 2199023257 s
  reply[41] = 0x12;
  reply[42] = 0x6E;
  reply[43] = 0x99;
  reply[44] = 0x80;
  EXPECT_EQ(CastleTime::ReadReply(reply, 2026), 2199023257.0 * 1000 + 500);
  EXPECT_FALSE(CastleTime::ReadReply({reply.data(), 47}, 2026));
  // Leaves 0x126E99, or 1207961 s. With the year 2036 given, so small a count is taken to have run
  // over its 32 bits, and 2^32 s are added.
  reply[40] = 0;
  EXPECT_GT(CastleTime::ReadReply(reply, 2036).value(), 4294967296.0 * 1000);
  // A new day begins at 8:00 on the clock set here.
  SetLocal(DateTime(2026, 3, 7, 7, 59, 0));
  int day = CastleTime::Day();
  platform->Advance(60);
  EXPECT_EQ(CastleTime::Day(), day + 1);
}

TEST_F(GameTime, TellsWhatIsLeft) {
  const std::pair<TimeSpan, const char*> cases[] = {
      {TimeSpan(1, 2, 3, 0), "1d 2h"}, {TimeSpan(0, 2, 0, 0), "2h 0m"},
      {TimeSpan(0, 0, 0, 7), "0m 7s"}, {TimeSpan::FromSeconds(0.4), ""},
      {TimeSpan(0, 0, 0, -9), ""},
  };
  for (const auto& [span, text] : cases) {
    // Some languages have something where others have an invisible blank.
    EXPECT_EQ(engine::ReplaceAll(TimerUtils::GetRaminingTimeForSpan(span), "\u200B", ""), text);
  }
  DateTime now = NTimeManager::CurrentTime();
  EXPECT_EQ(TimerUtils::GetPercentageRemainingTime(now.AddHours(-1), now.AddHours(1)), 50);
}

TEST_F(GameTime, KeepsNamedDates) {
  DateTime date(2026, 3, 7, 9, 0, 0);
  auto& preferences = platform->preferences;
  // Numbered keys hold names, and the names are keys for the dates. Neither gone nor abc2 has a
  // date, so the update drops them and closes the gaps: abc3 moves from number 3 to 1.
  preferences.SetText("SavedTime_Key_0", "gone");
  for (int i : {1, 2, 3})
    preferences.SetText("SavedTime_Key_" + std::to_string(i), "abc" + std::to_string(i));
  for (const char* name : {"abc1", "abc3"}) preferences.SetText(name, "2026-01-01 00:00:00");
  DateEvents::UpdateDatePair("abc1", date);
  EXPECT_EQ(preferences.GetText("SavedTime_Key_1"), "abc3");
  EXPECT_FALSE(preferences.Has("SavedTime_Key_2") || preferences.Has("SavedTime_Key_3"));
  // Starts anew, so that the dates have to come from the preferences.
  StartAgain();
  EXPECT_EQ(DateEvents::GetDate("abc1"), date);
  EXPECT_EQ(DateEvents::GetDate("abc3"), DateTime(2026, 1, 1));
  EXPECT_EQ(DateEvents::GetDate("gone"), DateTime());
}

}  // namespace
}  // namespace framework
