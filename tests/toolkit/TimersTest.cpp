/*
 * Checks timers that run on the clock and report when they end. Completion is announced during a
 * frame and not inside the call that caused it: first to the timer's own listeners, then through
 * the controller's TimerCompleted, which the fixture writes to a log.
 */
#include <gmock/gmock.h>

#include "TestGame.h"
#include "engine/platform/Log.h"
#include "toolkit/records/TimersController.h"

namespace toolkit {
namespace {

using testing::ElementsAre;

class TimersTest : public engine::TestGame {
 protected:
  TimersTest() {
    timers.TimerCompleted.Add(nullptr, [this](const std::string& id) { log.push_back(id); });
    Frame();
  }
  TimersController& timers = *TimersController::Instance();
  std::vector<std::string> log;
};

TEST_F(TimersTest, RunOnTheClockAlsoWhileTheGameIsClosed) {
  auto hourAgo = platform->clock->UtcNow().AddHours(-1);
  // Started an hour ago with 600 seconds to run, so it is over when added, yet it stays silent
  // until the next frame.
  auto past = timers.AddTimer("Past", hourAgo, 600);
  past->Completed.Add(nullptr, [this] { log.push_back("own"); });
  auto soon = timers.AddTimer("Soon", 60);
  EXPECT_TRUE(log.empty());
  Frame();
  EXPECT_THAT(log, ElementsAre("own", "Past"));
  EXPECT_EQ(timers.GetTimer("Past"), nullptr);

  timers.FastForwardTime("Soon", 30);
  EXPECT_NEAR(soon->RemainingSeconds(), 30, 0.1);
  // Takes 100 seconds from the 30 that remain; the timer is complete at once, but its event waits
  // for the frame.
  timers.ReduceDuration("Soon", 100);
  EXPECT_TRUE(soon->IsTimerCompleted());
  EXPECT_THAT(log, ElementsAre("own", "Past"));
  Frame();
  EXPECT_THAT(log, ElementsAre("own", "Past", "Soon"));
}

TEST_F(TimersTest, ListenersMayAddAndRemoveTimers) {
  engine::LogCapture errors;
  auto first = timers.AddTimer("A", 0);
  timers.AddTimer("B", 50);
  timers.AddTimer("C", 0);
  first->Completed.Add(nullptr, [this] {
    timers.CancelTimer("B");
    // C is due in this very frame, but once removed by A's listener it must not report.
    timers.RemoveTimer("C");
    timers.AddTimer("A", 5);
    // A has ended, so the first new A is accepted. The second is logged as an error and dropped,
    // leaving 5 seconds, and D is still added. Outside a listener, a repeated name throws.
    timers.AddTimer("A", 7);
    timers.AddTimer("D", 9);
  });
  Frame();
  EXPECT_THAT(log, ElementsAre("A"));
  EXPECT_TRUE(errors.Has(engine::LogLevel::Error, "running already"));
  EXPECT_EQ(timers.ActiveTimers().size(), 2);
  EXPECT_EQ(timers.GetTimer("A")->RemainingSeconds(), 5);
  EXPECT_THROW(timers.AddTimer("D", 1), std::invalid_argument);
}

}  // namespace
}  // namespace toolkit
