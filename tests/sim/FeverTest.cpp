/*
 * Checks the fever from its start by a rush, through its end and cooldown, to the next time of
 * listening. The fixture writes each of the listener's events as a word into one log, and the
 * tests rush over the event bus, let time pass and compare the words in order. Others watch the
 * price, the speed of the game and what is given back of a payment when the game is closed or
 * paused. After a reopening, Begin has to run again to make a new listener and controller.
 */
#include "inn/InnGame.h"
#include "sim/fever/FeverController.h"
#include "sim/fever/FeverListener.h"

namespace sim {
namespace {

using inn::FeverMessages;
using toolkit::EventBus;

class FeverTest : public inn::InnGame {
 protected:
  FeverTest() { Begin(); }
  void Begin() {
    // Words from before a restart must not count for the new controller. The listener is made and
    // wired before the controller, so that it also hears the first events, and the frame at the
    // end lets them happen.
    log.clear();
    auto* listener = (new engine::SceneObject("Listener"))->Add<FeverListener>();
    auto note = [this](const char* name) { return [this, name] { log += name; }; };
    listener->ListeningStarted.Add(listener, note("listening "));
    listener->ListeningFinished.Add(listener, note("heard "));
    listener->FeverStarted.Add(listener, note("fever "));
    listener->FeverFinished.Add(listener, note("over "));
    listener->CooldownStarted.Add(listener, note("cooldown "));
    listener->CooldownFinished.Add(listener, note("cooled "));
    auto* source = engine::Assets::Load<engine::SceneObject>("inn/Fever");
    fever = engine::Instantiate(source)->Get<FeverController>();
    Frame();
  }
  // Reading empties the log, so each check sees only what came after the one before.
  std::string News() { return std::exchange(log, ""); }
  void Rush() { EventBus::Instance().PublishEvent(nullptr, FeverMessages::FeverRushed{}); }
  double Cost() {
    // The answer has to come before PublishEvent returns, as the callback writes into this local
    // variable. It stays 0 if nobody answers.
    double answer = 0;
    EventBus::Instance().PublishEvent(
        nullptr, FeverMessages::FeverRushCostRequested{[&](double cost) { answer = cost; }});
    return answer;
  }
  // In long frames: only the clock counts.
  void Wait(double seconds) { Play(seconds, 1); }

  FeverController* fever = nullptr;
  std::string log;
};

TEST_F(FeverTest, EachOfTheDayIsLaterAndDearer) {
  EXPECT_EQ(News(), "listening ");
  int target = fever->Context().CurrentTarget();
  EXPECT_EQ(Cost(), 20);
  Rush();
  EXPECT_EQ(News(), "heard fever ");
  EXPECT_EQ(engine::Time::Scale(), 2);
  // The fever is still on after 59 seconds and over after 63.
  Wait(59);
  EXPECT_EQ(News(), "");
  Wait(4);
  EXPECT_EQ(News(), "over cooldown ");
  EXPECT_EQ(engine::Time::Scale(), 1);
  EXPECT_EQ(Cost(), 40);
  EXPECT_EQ(fever->Context().CurrentTarget(), target + 10);
  Wait(895);
  EXPECT_EQ(News(), "");
  Wait(6);
  EXPECT_EQ(News(), "cooled listening ");
}

TEST_F(FeverTest, ARushDuringAFeverGivesAWholeNewOne) {
  Rush();
  Wait(50);
  News();
  // The second rush ends the running fever and starts a full one: 50 seconds later it still lasts,
  // and 63 seconds later it is over.
  Rush();
  EXPECT_EQ(News(), "over fever ");
  EXPECT_EQ(engine::Time::Scale(), 2);
  Wait(50);
  EXPECT_EQ(News(), "");
  Wait(13);
  EXPECT_EQ(News(), "over cooldown ");
  Rush();
  EXPECT_EQ(News(), "cooled fever ");
}

TEST_F(FeverTest, GivesBackWhatIsLeftOfABoughtOne) {
  struct Case {
    FeverMessages::FeverRushed paid;
    double played, away, gems, tickets;
  };
  // Gems come back by the share of the fever not used: with 45 of 60 seconds played, 20 * 15 / 60
  // = 5. A ticket comes back whole as long as the fever was not over. A free rush gives nothing
  // back.
  for (const Case& c : {Case{{.Gems = 20}, 0.02, 0, 20, 0}, Case{{.Gems = 20}, 45, 0, 5, 0},
                        Case{{.Gems = 20}, 45, 86400, 5, 0}, Case{{.Gems = 20}, 61, 0, 0, 0},
                        Case{{.Tickets = 1}, 45, 86400, 0, 1}, Case{{.Tickets = 1}, 61, 0, 0, 0},
                        Case{{}, 1, 0, 0, 0}}) {
    // The event itself charges nothing, so whatever is given back shows as a gain over these
    // balances.
    double gems = economy->HardCurrency();
    double tickets = economy->AdTicket();
    EventBus::Instance().PublishEvent(nullptr, c.paid);
    Play(c.played);
    // The next platform reads the same folder, so everything must be written out before the old
    // one goes.
    framework::SaveManager::Serialize();
    platform->preferences.Flush();
    // The second start shows that the same fever is not paid back twice.
    for (int start = 0; start < 2; ++start) {
      // The clock belongs to the platform, so its time is taken before the reset.
      auto now = platform->clock->UtcNow();
      run.reset();
      platform.reset();
      platform.emplace(
          engine::Platform::Options{.dataFolder = folder.path, .startUtc = now.AddSeconds(c.away)});
      run.emplace();
      Open();
      Begin();
      EXPECT_EQ(economy->HardCurrency(), gems + c.gems) << c.played << ", " << c.away;
      EXPECT_EQ(economy->AdTicket(), tickets + c.tickets) << c.played << ", " << c.away;
    }
  }
}

TEST_F(FeverTest, GivesBackWhatPassesInTheBackground) {
  double gems = economy->HardCurrency();
  EventBus::Instance().PublishEvent(nullptr, FeverMessages::FeverRushed{.Gems = 20});
  Play(15);
  // The first 30 seconds away are worth 20 * 30 / 60 = 10. By the second pause only about 15
  // seconds of fever are left, so just 5 more come back, 15 in all.
  for (double back : {10, 15}) {
    run->Pause(true);
    platform->Manual()->SetUtcNow(platform->clock->UtcNow().AddSeconds(30));
    run->Pause(false);
    Play(0.1);
    EXPECT_EQ(economy->HardCurrency(), gems + back);
  }
}

TEST_F(FeverTest, NeverGivesBackMoreThanWasPaid) {
  double gems = economy->HardCurrency();
  EventBus::Instance().PublishEvent(nullptr, FeverMessages::FeverRushed{.Gems = 20});
  // The clock jumps forward three times, 150 seconds together. At 20 gems a minute that would be
  // 50, more than was paid.
  for (double change : {50, -50, 50, -50, 50}) {
    run->Pause(true);
    platform->Manual()->SetUtcNow(platform->clock->UtcNow().AddSeconds(change));
    run->Pause(false);
    Play(0.1);
  }
  EXPECT_LE(economy->HardCurrency(), gems + 20);
}

TEST_F(FeverTest, GoesOnCoolingWhileTheGameIsClosed) {
  Rush();
  Reopen();
  platform->Advance(500);
  Begin();
  EXPECT_EQ(News(), "cooldown ");
  EXPECT_EQ(engine::Time::Scale(), 1);
  // The closed time counts: 500 + 450 = 950 seconds after the rush it still cools, and 20 more end
  // it.
  Wait(450);
  EXPECT_EQ(News(), "");
  Wait(20);
  EXPECT_EQ(News(), "cooled listening ");

  Rush();
  EXPECT_EQ(Cost(), 60);
  Reopen();
  platform->Advance(86400);
  Begin();
  EXPECT_EQ(News(), "listening ");
  EXPECT_EQ(Cost(), 20) << "a new day";
}

}  // namespace
}  // namespace sim
