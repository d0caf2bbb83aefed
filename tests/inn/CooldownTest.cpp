/*
 * Tests a cooldown that is restored from a time stamp and then runs on with the game, including
 * one that is rushed or started again.
 */
#include "TestGame.h"
#include "inn/timers/Cooldown.h"
#include "toolkit/records/TimersController.h"

namespace inn {
namespace {

using State = Cooldown::CooldownState;

class CooldownTest : public engine::TestGame {
 protected:
  int64_t Ago(double seconds) { return platform->clock->UtcNow().AddSeconds(-seconds).Ticks(); }
  Cooldown cooldown{"Oven"};
};

TEST_F(CooldownTest, RunsOnWhileTheGameIsClosed) {
  cooldown.Initialize(State::Cooling, Ago(60), 60);
  EXPECT_EQ(cooldown.Status(), State::Finished);
  cooldown.Initialize(State::Cooling, Ago(20), 60);
  EXPECT_TRUE(cooldown.IsCooling());
  EXPECT_NEAR(cooldown.RemainingSeconds(), 40, 0.1);
  // 40 s remain: 39 s leave it running, and 2 s more pass the end.
  Play(39, 1);
  EXPECT_TRUE(cooldown.IsCooling());
  Play(2, 1);
  EXPECT_EQ(cooldown.Status(), State::Finished);
  EXPECT_EQ(cooldown.RemainingSeconds(), 0);
}

TEST_F(CooldownTest, CanBeRushedAndStartedAgainAtOnce) {
  cooldown.Initialize(State::Idle, 0, 60);
  std::vector<State> seen;
  cooldown.StatusChanged.Add(nullptr, [&](Cooldown* c) { seen.push_back(c->Status()); });
  cooldown.StartCoolingNow();
  // This second start and the reset after it come while it is cooling and raise no event.
  cooldown.StartCoolingNow();
  cooldown.ResetToIdle();
  Play(10, 1);
  cooldown.CompleteCooldown();
  cooldown.ResetToIdle();
  cooldown.StartCoolingNow();
  // The first run would have ended at 60 s and this moment is 65 s, so a timer left over from it
  // would show as a second Finished; the new run lasts until 70 s.
  Play(55, 1);
  EXPECT_EQ(seen, (std::vector{State::Cooling, State::Finished, State::Idle, State::Cooling}));
  EXPECT_EQ(toolkit::TimersController::Instance()->ActiveTimers().size(), 1u);
}

}  // namespace
}  // namespace inn
