/*
 * Exercises the small services beneath the engine: logging, folder locks, confined file access,
 * the main-thread queue, timers and local device features. Time is mostly handed in, by advancing
 * a clock or passing a moment to Update; one timer test uses a real thread and real time. A
 * LogCapture has to be in scope before the messages it is asked about.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <atomic>
#include <chrono>
#include <stdexcept>
#include <thread>

#include "TempFolder.h"
#include "engine/platform/Clock.h"
#include "engine/platform/Files.h"
#include "engine/platform/LocalDevice.h"
#include "engine/platform/Log.h"
#include "engine/platform/MainThreadQueue.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/WorkerTimer.h"

namespace engine {
namespace {

using testing::ElementsAre;

TEST(Log, CapturesLinesAndKeepsBraces) {
  LogCapture log;
  Log::Info("{\"json\": {0}}");
  Log::Warning("<color=red>{}</color> {0}", 5);
  EXPECT_THAT(log.Texts(LogLevel::Info), ElementsAre("{\"json\": {0}}"));
  EXPECT_THAT(log.Texts(LogLevel::Warning), ElementsAre("<color=red>5</color> 5"));
}

TEST(FolderLock, LetsOneGamePlayWithAFolder) {
  TempFolder temp;
  {
    FolderLock first(temp.path);
    // The rival lock is taken in the same process, so the exclusion has to hold there too, and the
    // constructor reports it by throwing.
    EXPECT_THROW(FolderLock second(temp.path), std::runtime_error);
  }
  FolderLock third(temp.path);
}

TEST(DataFolder, KeepsFilesInside) {
  TempFolder temp;
  DataFolder data(temp.path + "/data");
  EXPECT_TRUE(data.Write("b/two.txt", "2"));
  EXPECT_TRUE(data.Write("b/one.txt", "1"));
  EXPECT_TRUE(data.Append("b/one.txt", "1"));
  EXPECT_EQ(data.Read("b/one.txt"), "11");
  auto entries = data.List("b");
  ASSERT_EQ(entries.size(), 2u);
  EXPECT_EQ(entries[0].name, "one.txt");
  EXPECT_GT(entries[0].created, DateTime(2020, 1, 1));

  // A real file just outside the data folder makes the refusals below meaningful: "b/../../secret"
  // climbs from b to data to temp and would find it.
  WriteFile(temp.path + "/secret", "x");
  for (const char* name : {"../secret", "b/../../secret", "/etc/passwd", "..\\secret"}) {
    EXPECT_FALSE(data.Read(name)) << name;
    EXPECT_FALSE(data.Delete(name)) << name;
  }
  // These names all resolve to the data folder itself, which must not be deletable through its own
  // interface.
  for (const char* name : {"", ".", "b/.."}) EXPECT_FALSE(data.Delete(name)) << name;
  EXPECT_TRUE(data.Delete("b"));
  EXPECT_TRUE(data.List().empty());
}

TEST(MainThreadQueue, IsolatesFailuresAndDefersNewActions) {
  LogCapture log;
  MainThreadQueue queue;
  std::vector<int> ran;
  queue.Post([] { throw std::runtime_error("oops"); });
  queue.Post([&] {
    ran.push_back(1);
    // An action posted while draining waits for the next Drain, so one that keeps posting itself
    // cannot hold up the caller forever.
    queue.Post([&] { ran.push_back(2); });
  });
  queue.Drain();
  EXPECT_THAT(ran, ElementsAre(1));
  EXPECT_TRUE(log.Has(LogLevel::Error, "oops"));
  queue.Drain();
  EXPECT_THAT(ran, ElementsAre(1, 2));
}

TEST(WorkerTimer, ElapsesOnceAfterTheLatestStart) {
  ManualClock clock;
  TimerThread thread(clock);
  int count = 0;
  WorkerTimer timer(thread, [&] { count++; });
  // Due at 3, but the restart at 2 moves that to 5. The Update at 4 therefore finds nothing, and
  // of the two at 5 only the first fires.
  timer.Start(3);
  clock.Advance(2.0);
  timer.Start(3);
  clock.Advance(2.0);
  thread.Update();
  EXPECT_EQ(count, 0);
  clock.Advance(1.0);
  thread.Update();
  thread.Update();
  EXPECT_EQ(count, 1);
  timer.Start(0);
  timer.Stop();
  thread.Update();
  EXPECT_EQ(count, 1);
}

TEST(WorkerTimer, RunsOnItsThreadAndMayDestroyItself) {
  TimerThread thread;
  std::atomic<bool> done = false;
  std::thread::id where;
  std::unique_ptr<WorkerTimer> timer;
  timer = std::make_unique<WorkerTimer>(thread, [&] {
    where = std::this_thread::get_id();
    // The callback destroys its own timer and then still uses its captures, so the running
    // function has to stay alive until it returns.
    timer.reset();
    done = true;
  });
  // Started only once the pointer is assigned, because the callback resets it from the other
  // thread.
  timer->Start(0.001);
  while (!done) std::this_thread::yield();
  EXPECT_NE(where, std::this_thread::get_id());
}

TEST(LocalDevice, KeepsItsIdAndRefusesOddAddresses) {
  TempFolder folder;
  Preferences preferences(folder.path);
  std::string id = LocalDeviceInfo(preferences).facts.id;
  EXPECT_EQ(id.size(), 32u);
  EXPECT_EQ(LocalDeviceInfo(preferences).facts.id, id);

  LogCapture log;
  LocalUrlOpener urls;
  for (const char* bad : {"file:///etc/passwd", "javascript:1", "https", "", " http://a"})
    EXPECT_FALSE(urls.Open(bad)) << bad;
  EXPECT_TRUE(urls.Open("HTTPS://example.com"));
  EXPECT_THAT(urls.opened, ElementsAre("HTTPS://example.com"));
}

TEST(LocalDevice, DeliversNotificationsWhenDue) {
  LocalNotificationCentre centre;
  DateTime now(2026, 3, 7, 9, 0);
  centre.Schedule({.title = "once", .deliveryUtc = now.AddHours(1), .badge = 2});
  centre.Schedule({.title = "daily", .deliveryUtc = now.AddHours(2), .repeatsDaily = true});
  centre.Cancel(centre.Schedule({.title = "never", .deliveryUtc = now}));
  centre.Update(now.AddHours(1));
  ASSERT_EQ(centre.delivered.size(), 1u);
  EXPECT_EQ(centre.badge, 2);
  // The daily notice fell due at hours 2, 26 and 50, yet is delivered once and moves on to hour
  // 74.
  centre.Update(now.AddHours(50));
  EXPECT_EQ(centre.delivered.size(), 2u);
  EXPECT_EQ(centre.pending.begin()->second.deliveryUtc, now.AddHours(74));
}

}  // namespace
}  // namespace engine
