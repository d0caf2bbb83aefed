// From the first frame to the game, as a player goes through it.
#include "engine/core/AssetStore.h"
#include "engine/platform/Log.h"
#include "engine/ui/Picture.h"
#include "framework/InterfaceGame.h"
#include "framework/start/BasicSetupData.h"
#include "framework/tools/Tovra.h"
#include "monetisation/AgeGateNumpad.h"
#include "monetisation/start/SplashScreenController.h"
#include "services/AnalyticsService.h"
#include "services/AttributionService.h"
#include "services/CCPA.h"
#include "services/ConsentPlatform.h"

namespace framework {
namespace {

using engine::SceneObject;
using monetisation::SplashScreenController;
using services::Answers;
using services::ConsentPlatform;

// Plays the start scene step by step, tapping objects by name. The game counts as running once
// Tovra exists and no SplashScreenController is left.
class StartTest : public InterfaceGame {
 protected:
  // Sets the time zone before the scene loads, since the user's region follows from it: 1 gives
  // the user type EU, 5 gives WW. Preferences outlive StartAgain, so a second Launch is the same
  // player coming back.
  void Launch(int utcOffset) {
    platform->Manual()->SetLocalOffset(engine::TimeSpan::FromHours(utcOffset));
    StartAgain();
    run->scenes.Load(0);
  }
  // As soon as the object is there; false when it doesn't come.
  bool WaitAndTap(const std::string& name, double patience = 6) {
    for (; patience > 0; patience -= 0.1) {
      Play(0.1);
      // Checked after each step of 0.1 s, so a question waited for this way must come before the
      // game. CanAskOverTheGame therefore taps directly.
      EXPECT_FALSE(Tovra::Instance()) << "the game runs before " << name;
      if (engine::FindObject(name)) return Tap(name);
    }
    return false;
  }
  bool GameStarts(double patience = 6) {
    for (; patience > 0 && !IsOver(); patience -= 0.1) Play(0.1);
    return IsOver();
  }
  bool IsOver() { return Tovra::Instance() && !engine::FindFirst<SplashScreenController>(); }
  // With -1 as fallback a missing key differs from a stored 0.
  int Stored(const char* key, int fallback = -1) {
    return platform->preferences.GetInt(key, fallback);
  }
};

TEST_F(StartTest, AsksEverythingBeforeTheGameRuns) {
  Launch(1);
  ASSERT_TRUE(WaitAndTap("Accept"));
  ASSERT_TRUE(WaitAndTap("Key2"));
  EXPECT_EQ(Stored("HasShownGDPR"), 1);
  Tap("Key5");
  Tap("Ok");
  EXPECT_EQ(Stored("PlayerAge"), 25);
  ASSERT_TRUE(WaitAndTap("Allow"));
  EXPECT_TRUE(engine::State<ConsentPlatform>().AllowsPersonalAds());
  ASSERT_TRUE(GameStarts());
  EXPECT_TRUE(engine::State<services::AttributionService>().Tracks());
  EXPECT_EQ(platform->preferences.GetText("UserType"), "EU");
  EXPECT_EQ(Stored("MySessions"), 2);

  // The answers are still stored, so this start runs through without a tap.
  Launch(1);
  EXPECT_TRUE(GameStarts()) << "nothing is left to ask";
  EXPECT_EQ(Stored("MySessions"), 3);
}

TEST_F(StartTest, ChildrenAreNotAskedForConsentNorTracked) {
  Launch(5);
  ASSERT_TRUE(WaitAndTap("Key9"));
  Tap("Ok");
  ASSERT_TRUE(GameStarts());
  EXPECT_EQ(platform->preferences.GetText("UserType"), "WW");
  EXPECT_EQ(Stored("HasShownGDPR"), -1);
  EXPECT_TRUE(engine::State<services::AttributionService>().IsRunning());
  EXPECT_FALSE(engine::State<services::AttributionService>().Tracks());
}

TEST_F(StartTest, AnOptOutHoldsAtTheNextStart) {
  // Set before Launch, so it has to come through the restart and be applied within the first 0.1
  // s.
  services::CCPA::GDPROptOut(true);
  Launch(5);
  Play(0.1);
  EXPECT_FALSE(engine::State<services::AnalyticsService>().engineEvents);
}

TEST_F(StartTest, OnlyAnAgeEndsTheKeypad) {
  Launch(-8);
  ASSERT_TRUE(WaitAndTap("Key0"));
  // An age of 0, the back key and a keypad switched off from outside each leave the question open;
  // after three more seconds the game must still not run.
  Tap("Ok");
  Back();
  engine::FindFirst<monetisation::AgeGateNumpad>()->Owner()->SetActive(false);
  Play(3);
  EXPECT_FALSE(Tovra::Instance());
  ASSERT_TRUE(engine::FindObject("Key8"));
  // A 0 left from before does no harm, as the last two digits are kept: 0, 03, 38.
  Tap("Key3");
  Tap("Key8");
  Tap("Ok");
  EXPECT_TRUE(GameStarts());
}

TEST_F(StartTest, GoesOnWhenServicesFailOrNeverAnswer) {
  platform->preferences.SetInt("PlayerAge", 30);
  platform->preferences.SetInt("HasShownGDPR", 1);
  for (Answers answers : {Answers::WithFailure, Answers::Never}) {
    Launch(0);
    // Set after Launch in each round, because Launch starts the program anew.
    engine::State<ConsentPlatform>().answers = answers;
    // More than the usual 6 s, as a service that stays silent has to be waited out.
    EXPECT_TRUE(GameStarts(15));
  }
  platform->preferences.SetInt("MySessions", 1);  // no promotion of other games
  Launch(0);
  engine::State<ConsentPlatform>().delay = 2;
  ASSERT_TRUE(WaitAndTap("Deny"));
  EXPECT_TRUE(GameStarts());
  EXPECT_FALSE(engine::State<ConsentPlatform>().AllowsPersonalAds());
}

TEST_F(StartTest, PromotesOtherGamesNowAndThen) {
  platform->preferences.SetInt("PlayerAge", 30);
  platform->preferences.SetInt("TutorialFinished", 1);
  platform->preferences.SetInt("MySessions", 3);
  Launch(8);
  ASSERT_TRUE(WaitAndTap("Look"));
  Tap("Close");
  EXPECT_TRUE(GameStarts());
  Launch(8);
  EXPECT_TRUE(GameStarts());

  platform->preferences.SetInt("MySessions", 6);
  Launch(8);
  EXPECT_TRUE(GameStarts()) << "the last promotion was just now";
}

TEST_F(StartTest, CanAskOverTheGame) {
  Launch(8);
  // Changed in the loaded asset before further frames are played. The keypad then appears with
  // Tovra already there, and GameStarts waits for the splash controller to go.
  engine::Assets::Load<BasicSetupData>("BasicPackage/BasicSetupData")->showPopupsInNextScene = true;
  Play(6);
  EXPECT_TRUE(Tovra::Instance());
  ASSERT_TRUE(Tap("Key7"));
  Tap("Key7");
  Tap("Ok");
  EXPECT_TRUE(GameStarts());
}

TEST_F(StartTest, ProgressNeverMovesBack) {
  Launch(1);
  float last = 0;
  bool tapped = false;
  for (int i = 0; i < 400 && !Tovra::Instance(); ++i) {
    Frame(0.05);
    // The 151st frame, after about 7.5 s, so the bar is also watched for a long while with the
    // question open.
    if (i == 150) tapped = Tap("Accept");
    SceneObject* fill = engine::FindObject("Fill");
    // Without a bar the last value stands, so a gap between screens is no step back.
    float now = fill ? fill->Get<engine::Picture>()->fillAmount : last;
    EXPECT_GE(now, last);
    last = now;
  }
  EXPECT_TRUE(tapped);
}

TEST_F(StartTest, KeypadKeepsTheLastTwoDigits) {
  auto* gate =
      engine::Instantiate(engine::Assets::Load<SceneObject>("framework/AgeGate"),
                          engine::Instantiate(engine::Assets::Load<SceneObject>("ui/Canvas")));
  gate->SetActive(true);
  auto* pad = gate->Get<monetisation::AgeGateNumpad>();
  auto* text = engine::FindObject("Age")->Get<engine::Label>();
  EXPECT_EQ(text->Text(), "- -");
  for (const char* key : {"Key1", "Key5", "Key6"}) Tap(key);
  EXPECT_EQ(text->Text(), "56");
  // Three steps back for two digits: the last one finds nothing to delete and the blank text
  // stays.
  pad->OnBackTap();
  EXPECT_EQ(text->Text(), "5");
  pad->OnBackTap();
  pad->OnBackTap();
  EXPECT_EQ(text->Text(), "- -");
  pad->OnAcceptTap();
  EXPECT_TRUE(gate->IsActive());
  EXPECT_EQ(Stored("PlayerAge"), -1);
}

TEST_F(StartTest, MinorsAreTheYoungAndThoseWhoOptedOut) {
  using services::CCPA;
  // No age is stored yet, and an unknown age does not count as minor. The limit lies between 15
  // and 16.
  EXPECT_FALSE(CCPA::isMinor());
  platform->preferences.SetInt("PlayerAge", 15);
  EXPECT_TRUE(CCPA::isMinor());
  platform->preferences.SetInt("PlayerAge", 16);
  EXPECT_FALSE(CCPA::isMinor());
  CCPA::CCPAOptOut(true);
  EXPECT_TRUE(CCPA::isMinor());
  // Lifting one opt-out does not bring the events back while the other stands.
  CCPA::GDPROptOut(false);
  EXPECT_FALSE(engine::State<services::AnalyticsService>().engineEvents);
  CCPA::CCPAOptOut(false);
  EXPECT_TRUE(engine::State<services::AnalyticsService>().engineEvents);
}

}  // namespace
}  // namespace framework
