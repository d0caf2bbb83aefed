/*
 * Runs coroutines on a component and checks when they advance, end or fail. Each coroutine of
 * `Worker` writes to `log`, so the order of entries shows at which point it was resumed.
 * `StartRoutine` runs up to the first wait, and after that a routine moves on when `Frame` steps
 * the run. Routines belong to their component: deactivating its object ends them.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <stdexcept>

#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"

namespace engine {
namespace {

using testing::ElementsAre;

class Worker : public Component {
 public:
  std::vector<std::string> log;

  // Its destructor tells when the coroutine's local variables are destroyed.
  struct Sentinel {
    std::vector<std::string>* log;
    ~Sentinel() { log->push_back("freed"); }
  };

  Routine Count(int times) {
    for (int i = 0; i < times; ++i) {
      log.push_back(std::to_string(i));
      co_await NextFrame();
    }
  }
  Routine Outer() {
    log.push_back("before");
    co_await Count(2);
    log.push_back("after");
  }
  Routine StopsItself() {
    Sentinel sentinel{&log};
    co_await NextFrame();
    // Stops the routine that is running right now. It may finish its step, and the next `co_await`
    // is where it ends, so "never" isn't reached.
    StopAllRoutines();
    log.push_back("still here");
    co_await NextFrame();
    log.push_back("never");
  }
  Routine Fails() {
    co_await NextFrame();
    throw std::runtime_error("broken");
  }
  Routine WaitsForFailure() {
    co_await Fails();
    log.push_back("never");
  }
  Routine WaitsFor(RoutineHandle other) {
    co_await WaitForRoutine(other);
    log.push_back("other ended");
  }
  Routine Sleeps(double seconds) {
    co_await Seconds(seconds);
    log.push_back("woke");
  }
  Routine Polls(const int* value) {
    // The pointer is read again on later frames, so the value has to outlive the routine.
    co_await Until([value] { return *value == 3; });
    log.push_back("met");
  }
};

class Routines : public testing::Test {
 protected:
  void Frame(double seconds = 0.02) {
    run.Step(seconds);
    run.EndFrame();
  }
  // Declared before `worker`, since the object is created within this run.
  GameRun run;
  Worker* worker = (new SceneObject("worker"))->Add<Worker>();
};

TEST_F(Routines, StartRunsToTheFirstWaitAndNestedOnesRunToTheirEnd) {
  worker->StartRoutine(worker->Outer());
  EXPECT_THAT(worker->log, ElementsAre("before", "0"));
  // The first frame logs "1". In the second the inner routine ends and the outer one goes on at
  // once, without a frame of its own.
  Frame();
  Frame();
  EXPECT_THAT(worker->log, ElementsAre("before", "0", "1", "after"));
  EXPECT_EQ(run.routines.Count(), 0u);
}

TEST_F(Routines, MayStopItselfAndFinishItsStep) {
  worker->StartRoutine(worker->StopsItself());
  Frame();
  EXPECT_THAT(worker->log, ElementsAre("still here", "freed"));
  Frame();
  EXPECT_EQ(worker->log.size(), 2u);
}

TEST_F(Routines, DeactivationEndsThemForGood) {
  worker->StartRoutine(worker->Count(5));
  worker->Owner()->SetActive(false);
  {
    LogCapture log;
    // Starting on an inactive object runs nothing, not even up to the first wait: it warns and
    // returns a handle that isn't running.
    EXPECT_FALSE(worker->StartRoutine(worker->Count(5)).IsRunning());
    EXPECT_TRUE(log.Has(LogLevel::Warning, "inactive"));
  }
  // Activation doesn't revive the ended routine, so "0" stays the only entry.
  worker->Owner()->SetActive(true);
  Frame();
  EXPECT_THAT(worker->log, ElementsAre("0"));
}

TEST_F(Routines, FailureEndsThoseWhoWaitAndNobodyElse) {
  LogCapture log;
  // Two ways of waiting for a failure, by nesting and by handle. Both waiters end without their
  // next line, while the unrelated `Count` goes on.
  worker->StartRoutine(worker->WaitsForFailure());
  RoutineHandle failing = worker->StartRoutine(worker->Fails());
  worker->StartRoutine(worker->WaitsFor(failing));
  RoutineHandle fine = worker->StartRoutine(worker->Count(5));
  Frame();
  EXPECT_TRUE(log.Has(LogLevel::Error, "broken"));
  EXPECT_EQ(run.routines.Count(), 1u);
  EXPECT_TRUE(fine.IsRunning());
  EXPECT_THAT(worker->log, ElementsAre("0", "1"));
}

TEST_F(Routines, TimedWaitsFollowScaledTimeAndCostAFrame) {
  // Even a wait of zero seconds lasts until the next frame.
  worker->StartRoutine(worker->Sleeps(0));
  EXPECT_TRUE(worker->log.empty());
  Frame();
  EXPECT_THAT(worker->log, ElementsAre("woke"));
  worker->StartRoutine(worker->Sleeps(10));
  Time::SetScale(2);
  // At double speed 49 frames of 0.1 s make 9.8 s, just short of 10. Two more follow instead of
  // one, so rounding in the sum doesn't matter.
  for (int i = 0; i < 49; ++i) Frame(0.1);
  EXPECT_EQ(worker->log.size(), 1u);
  Frame(0.1);
  Frame(0.1);
  EXPECT_EQ(worker->log.size(), 2u);
}

TEST_F(Routines, ConditionsAreAskedEachFrame) {
  int value = 0;
  worker->StartRoutine(worker->Polls(&value));
  Frame();
  value = 3;
  // Changing the value wakes nobody; the condition is asked in the next frame.
  EXPECT_TRUE(worker->log.empty());
  Frame();
  EXPECT_THAT(worker->log, ElementsAre("met"));
}

}  // namespace
}  // namespace engine
