/*
 * Plays the lessons, the one-time explanations and the guide's goals, partly through calls to
 * their managers and partly through taps and scripted walks. Many tests quit and start the game
 * again midway, since what matters is which progress outlives a restart. The fixtures differ in
 * how much they start: the bare lesson logic, a scripted or random player from the beginning, or a
 * player who is past the tutorials.
 */
#include "engine/core/AssetStore.h"
#include "engine/platform/Log.h"
#include "flowkit/SayDialog.h"
#include "framework/save/SaveManager.h"
#include "inn/economy/EconomyManager.h"
#include "inn/messages/GameplayMessages.h"
#include "screens/MonkeyGame.h"
#include "screens/ScreenGame.h"
#include "screens/tutorial/BWTutorialControllerBase.h"
#include "screens/tutorial/TutorialManager.h"
#include "sim/guide/TodoGuideSystem.h"
#include "toolkit/records/StatisticsController.h"

namespace screens {
namespace {

using engine::LogLevel;
using Keys = TutorialKeys;

class LessonsTest : public engine::TestGame {};

TEST_F(LessonsTest, FollowEachOtherOneAtATime) {
  // A lesson is refused while the one before it is unfinished, and the refusal leaves nothing
  // triggered.
  EXPECT_FALSE(TutorialManager::Trigger(Keys::AttendGuest)) << "the bed comes first";
  EXPECT_FALSE(TutorialManager::AnyTriggered());
  EXPECT_TRUE(TutorialManager::Trigger(Keys::BuyBed));
  bool called = false;
  // Trigger returns false here but keeps the request: finishing BuyBed below starts AttendGuest
  // and runs this callback.
  EXPECT_FALSE(TutorialManager::Trigger(Keys::AttendGuest, [&] { called = true; })) << "later";
  EXPECT_FALSE(called);
  EXPECT_TRUE(TutorialManager::Finish(Keys::BuyBed));
  EXPECT_TRUE(called && TutorialManager::Triggered(Keys::AttendGuest));
  EXPECT_EQ(TutorialManager::LastFinishedBlock()->Order(), 1);
  // Finish refuses HireManager, which was never triggered; ForceFinish completes it all the same.
  EXPECT_FALSE(TutorialManager::Finish(Keys::HireManager));
  EXPECT_TRUE(TutorialManager::ForceFinish(Keys::HireManager));

  // What was broken off begins anew.
  run->Quit();
  framework::SaveManager::Serialize();
  StartAgain();
  EXPECT_TRUE(TutorialManager::Finished(Keys::BuyBed));
  // AttendGuest was running but not finished, so it comes back untriggered. It can be triggered at
  // once because BuyBed was saved as finished. The last finished block isn't carried over.
  EXPECT_FALSE(TutorialManager::Triggered(Keys::AttendGuest));
  EXPECT_TRUE(TutorialManager::CanTrigger(Keys::AttendGuest));
  EXPECT_FALSE(TutorialManager::LastFinishedBlock());
}

// --- The whole tutorial -------------------------------------------------------------------------

class NewPlayer : public MonkeyGame, public testing::WithParamInterface<unsigned> {
 protected:
  NewPlayer() : MonkeyGame(GetParam()) { Open(); }
};

// Whatever a player does, and whenever the phone gives up: following the hand leads to the end.
TEST_P(NewPlayer, CannotBeLocked) {
  // Captures from before the first random input, so that errors logged in any round count at the
  // end.
  engine::LogCapture log;
  for (int i = 0; i < 12; ++i) {
    // The random play grows longer from round to round, from 4 to 59, so the breaks fall at
    // different points of the tutorial.
    Rage(4 + 5 * i);
    // Rounds 2, 5, 8 and 11 end in Kill, the other eight in an orderly quit and restart. Both ways
    // need Open afterwards.
    if (i % 3 == 2) {
      Kill();
    } else {
      run->Quit();
      StartAgain();
    }
    Open();
  }
  Do("tap DialogInput or pointed-at or Claim or Done or Close or GuideWidget/ClaimGoal or "
     "DroppedCurrency or CheckIn or ServiceRequestView or InviteButton until lessonsLeft = 0 "
     "within 600");
  Play(1);
  EXPECT_TRUE(BWTutorialControllerBase::IsTutorialFinished("Main"));
  auto* popUps = framework::Tovra::PopUp();
  // The day's gift wants to be taken.
  if (popUps->IsPopupEnabled("DailyRewardsScreen")) Do("tap Claim until no DailyRewardsScreen");
  EXPECT_TRUE(framework::PopupNavigationController::AllowBackButton());
  // Ten presses at most, so a pop-up that ignores the back button can't hang the test; the walk
  // below would then have to get past it.
  for (int i = 0; i < 10 && popUps->IsAnyPopupOpen(); ++i) {
    PressBack();
    Play(1);
  }
  // The day's gift can only be taken.
  Do("tap Claim or Done or Furniture until see StoreCatalog within 10");
  for (const auto& line : log.Texts(LogLevel::Error)) ADD_FAILURE() << line;
}
INSTANTIATE_TEST_SUITE_P(Seeds, NewPlayer, testing::Values(1u, 2u, 3u));

class FirstGuest : public MonkeyGame {
 protected:
  FirstGuest() : MonkeyGame(1) { Open(); }
};

// While the guest is on the way, the player looks around.
TEST_F(FirstGuest, WaitsUntilNoScreenIsOpen) {
  // Settings is opened while the guest is still walking. Once CheckIn shows, three seconds must
  // pass without a dialog, and closing Settings must bring it within five.
  Do("tap DialogInput or pointed-at until lessonsLeft = 5 within 60\n"
     "wait until see DialogInput\n"
     "tap DialogInput until no DialogInput\n"
     "tap pointed-at until no pointed-at\n"
     "tap Settings until see SettingsScreen\n"
     "wait until see CheckIn within 60\n"
     "wait 3\n"
     "expect no DialogInput\n"
     "tap SettingsScreen/Close until no SettingsScreen\n"
     "wait until see DialogInput within 5");
}

// --- Explanations -------------------------------------------------------------------------------

class Explanations : public ScreenGame {
 protected:
  // As a player who hasn't been told yet; `happen` makes its matter come up.
  void ExpectOnce(const char* shown, void (*happen)()) {
    platform->preferences.Delete(shown);
    // The key is deleted once, before the loop. The first round must show the dialog, and the
    // second, after another restart, must not: that proves the explanation was remembered.
    for (bool isNew : {true, false}) {
      run->Quit();
      StartAgain();
      for (auto load = run->scenes.Load(1); !load->IsDone();) Frame();
      Play(1);
      // Nothing may be showing before `happen`, or the check after it could count a dialog that
      // came from elsewhere.
      EXPECT_FALSE(engine::FindFirst<flowkit::DialogInput>());
      happen();
      Play(1);
      EXPECT_EQ(engine::FindFirst<flowkit::DialogInput>() != nullptr, isNew);
      // Taps through a dialog of several pages, with a limit of twelve taps so that one which
      // never closes fails below instead of hanging.
      for (int i = 0; i < 12 && engine::FindFirst<flowkit::DialogInput>(); ++i) {
        engine::Pointer::Tap({400, 600});
        Play(0.2);
      }
      EXPECT_FALSE(engine::FindFirst<flowkit::DialogInput>());
      EXPECT_FALSE(BWTutorialControllerBase::IsAnyTutorialRunning());
    }
  }
};

TEST_F(Explanations, TheFirstTicket) {
  ExpectOnce("TutorialTicketShown",
             [] { inn::EconomyManager::Instance()->AddCurrency(1, inn::CurrencyType::AdTicket); });
}

TEST_F(Explanations, TheRushHourOfABusyInn) {
  // Furnished before ExpectOnce, whose restarts must find the rooms already there.
  for (const char* room : {"Room2", "Room3"}) Item(room)->SetCurrentSkin(Skin(room, 0));
  ExpectOnce("TutorialFeverShown", [] {
    toolkit::StatisticsController::Instance()->ReportStatistic("FeverTakeOrders", 5);
  });
}

TEST_F(Explanations, TheHandGoesWithWhatItPointsAt) {
  auto* hand = TappyHandController::Instance();
  auto* target = new SceneObject("Target");
  hand->ShowTappyHand({.Target = target});
  // The target moves one unit every 0.1 seconds and stops at x = 7. The hand then has 0.3 seconds
  // to catch up to within 0.05.
  for (int i = 0; i < 8; ++i) {
    target->SetPosition({static_cast<float>(i), 3, 0});
    Play(0.1, 1.0 / 30);
  }
  Play(0.3, 1.0 / 30);
  SceneObject* shown = hand->Owner()->Find("Tap");
  ASSERT_TRUE(shown->IsActive());
  EXPECT_NEAR(shown->Position().x, 7, 0.05f);
  EXPECT_NEAR(shown->Position().y, 3, 0.05f);
}

// --- The guide ----------------------------------------------------------------------------------

class GuideTest : public ScreenGame {
 protected:
  // Members are initialised before this body runs, so `guide` is already set while the time
  // passes.
  GuideTest() { Play(1.2); }
  sim::TodoGuideSystem* guide = sim::TodoGuideSystem::Instance();
};

TEST_F(GuideTest, NamesOneGoalAndPaysItOnce) {
  ASSERT_TRUE(guide->CurrentTask());
  std::string first = guide->CurrentTask()->Name();
  EXPECT_FALSE(guide->IsCurrentTaskCompleted());
  double coins = economy->SoftCurrency();
  guide->ClaimTaskReward(0, 0);
  EXPECT_EQ(guide->CurrentTask()->Name(), first) << "nothing done, nothing paid";

  Item("ReceptionCounter")->SetCurrentSkin(Skin("ReceptionCounter", 0));
  EXPECT_TRUE(Tap("GuideWidget"));
  Play(0.6);
  // Read before claiming, because the claim moves the guide on to the next task.
  double reward = guide->CurrentTask()->RewardAmount();
  SceneObject* screen = engine::FindObject("TodoGuideScreen");
  ASSERT_TRUE(screen);
  SceneObject* claim = screen->Find("Panel/Content/Claim");
  // Two clicks with no frame between them: the sum below allows for one reward, so the second
  // click must pay nothing.
  claim->Get<engine::Button>()->Click();
  claim->Get<engine::Button>()->Click();
  Play(3);
  EXPECT_EQ(economy->SoftCurrency(), coins + reward);
  EXPECT_NE(guide->CurrentTask()->Name(), first);

  std::string second = guide->CurrentTask()->Name();
  Reopen();
  Play(1.2);
  // Asks for the instance again, since `guide` was fetched before Reopen.
  EXPECT_EQ(sim::TodoGuideSystem::Instance()->CurrentTask()->Name(), second);
}

TEST_F(GuideTest, CountsFromWhenTheTaskBegan) {
  auto* statistics = toolkit::StatisticsController::Instance();
  statistics->ReportStatistic("InviteGuests", 3);
  // Claims its way forward without fulfilling the tasks, and relies on Guests5 still lying ahead.
  while (guide->CurrentTask()->Name() != "Guests5") {
    guide->CurrentTask()->Claim();
    guide->LoadNextTask();
  }
  // The three invitations reported earlier don't count towards this task. Four more leave it open
  // and the fifth completes it, with the event raised once.
  EXPECT_EQ(guide->GetCurrentTaskProgress(), 0);
  int completed = 0;
  guide->TaskCompleted.Add(nullptr, [&](inn::TaskData*) { ++completed; });
  statistics->ReportStatistic("InviteGuests", 4);
  EXPECT_EQ(completed, 0);
  statistics->ReportStatistic("InviteGuests", 1);
  EXPECT_EQ(completed, 1);
  EXPECT_TRUE(guide->IsCurrentTaskCompleted());
}

}  // namespace
}  // namespace screens
