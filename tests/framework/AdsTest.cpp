/*
 * Plays the game's ads, its consent handling, its offerwall and its screen fades from the player's
 * side, with a local network standing in for the real one. The fixture loads the game's scene, and
 * each test then moves time on with Play, taps what is on the screen and reads the answers. The
 * network, the consent platform and the offerwall are shared engine state, so a test can change
 * how they answer or fire their events by hand. Rewards are followed through to the gem balance,
 * also across a killed and reloaded game.
 */
#include <gmock/gmock.h>

#include "engine/core/AssetStore.h"
#include "engine/platform/LocalDevice.h"
#include "engine/platform/Log.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Pointer.h"
#include "engine/world/AudioSource.h"
#include "framework/InterfaceGame.h"
#include "framework/popups/PopupNavigationController.h"
#include "framework/save/SaveManager.h"
#include "framework/start/TransitionController.h"
#include "framework/tools/OwedRewards.h"
#include "framework/tools/Tovra.h"
#include "inn/economy/EconomyManager.h"
#include "monetisation/OfferwallChecker.h"
#include "screens/tutorial/TutorialManager.h"
#include "services/ConsentPlatform.h"
#include "services/OfferwallService.h"

namespace framework {
namespace {

using monetisation::OfferwallChecker;
using monetisation::PlacementReward;
using services::AdNetwork;
using services::Answers;

class AdsTest : public InterfaceGame {
 protected:
  AdsTest() { LoadGame(); }
  // Runs once for every test and again after StartAgain or Kill. The tutorials are skipped before
  // the scene loads, and frames must pass for the load to get done.
  void LoadGame() {
    screens::TutorialManager::SkipAll();
    for (auto load = run->scenes.Load(1); !load->IsDone();) Frame();
    Play(0.2);
  }
  static double Gems() { return inn::EconomyManager::Instance()->HardCurrency(); }
  void Show() {
    Tovra::Ads()->ShowVideoAd(
        [this](const PlacementReward& reward, bool completed) {
          // One entry for each answer, so the length of the list also shows whether a video was
          // answered twice or not at all.
          results.push_back(completed);
          placement = reward.PlacementName;
        },
        "MakeItDouble");
  }
  AdNetwork& Network() { return engine::State<AdNetwork>(); }

  std::vector<bool> results;
  std::string placement;
};

TEST_F(AdsTest, VideoPaysAtItsEndOnly) {
  using testing::ElementsAre;
  Show();
  Play(2);
  EXPECT_TRUE(Tovra::Ads()->IsShowingAds());
  EXPECT_FALSE(Tovra::Ads()->IsAdAvaible());
  // The Back key must not reach the game under the ad, where it would open the pop-up that asks
  // about leaving.
  Back();
  EXPECT_FALSE(Tovra::PopUp()->IsAnyPopupOpen());
  Play(5);
  EXPECT_THAT(results, ElementsAre(true));
  EXPECT_EQ(placement, "MakeItDouble");

  Show();
  Play(2);
  Tap("Close");
  Play(6);
  EXPECT_THAT(results, ElementsAre(true, false));

  Show();
  Play(1);
  Show();  // one at a time: told at once, and the first one keeps its reward
  // The third entry is the refusal of the second request. The fourth, seven seconds later, belongs
  // to the video that was already running.
  EXPECT_THAT(results, ElementsAre(true, false, false));
  Play(7);
  EXPECT_THAT(results, ElementsAre(true, false, false, true));
}

TEST_F(AdsTest, AVideoWaitsForAPlayerWhoIsAway) {
  auto& device = static_cast<engine::LocalDeviceInfo&>(*platform->device.info);
  // An unusual orientation is set first, so that the check at the end can tell a restored value
  // from a mere default.
  device.facts.orientation = engine::ScreenOrientation::PortraitUpsideDown;
  Show();
  device.SetOrientation(engine::ScreenOrientation::LandscapeLeft);
  run->Pause(true);
  // Eight seconds are enough for a whole video, as the same wait after the pause shows. An empty
  // list therefore means that the pause held the answer back.
  Play(8);
  EXPECT_TRUE(results.empty());
  run->Pause(false);
  Play(8);
  EXPECT_THAT(results, testing::ElementsAre(true));
  EXPECT_EQ(device.facts.orientation, engine::ScreenOrientation::PortraitUpsideDown);
  EXPECT_TRUE(device.autoRotates);
}

TEST_F(AdsTest, DevelopersTryThemOverTheGame) {
  engine::LogCapture log;
  // Additive loading keeps the game's scene, so the buttons are tried with the game still running
  // beneath them.
  for (auto load = run->scenes.Load("AdsTest", engine::LoadMode::Additive); !load->IsDone();)
    Frame();
  Tap("Rewarded");
  Play(8);
  Tap("Interstitial");
  Play(0.5);
  EXPECT_TRUE(log.Has(engine::LogLevel::Info, "Video Reward: True"));
  EXPECT_TRUE(log.Has(engine::LogLevel::Info, "Interstitial Loaded!"));
}

TEST_F(AdsTest, AnswersWhenTheNetworkDoesNot) {
  using testing::ElementsAre;
  // Three ways to get no video: a failure and an empty stock are answered at once, while a silent
  // network is given up within twelve seconds. Each adds exactly one false.
  Network().answers = Answers::WithFailure;
  Show();
  EXPECT_THAT(results, ElementsAre(false));
  Network().answers = Answers::Never;
  Show();
  Play(12);
  EXPECT_THAT(results, ElementsAre(false, false));
  Network().answers = Answers::Normally;
  Network().hasVideos = false;
  Show();
  EXPECT_THAT(results, ElementsAre(false, false, false));
  // None of the failed attempts may leave the game muted.
  EXPECT_EQ(engine::AudioListener::Volume(), 1);
}

TEST_F(AdsTest, EachVideoEndsOnceInWhateverOrderItsNewsCome) {
  using testing::ElementsAre;
  // The silent network sends nothing by itself, so the test alone decides the order of the events.
  Network().answers = Answers::Never;
  // Half volume rather than full, because closing must bring back the earlier volume and not
  // simply 1.
  engine::AudioListener::SetVolume(0.5f);
  Show();
  Network().onVideoOpened.Invoke();
  EXPECT_EQ(engine::AudioListener::Volume(), 0);
  Network().onVideoRewarded.Invoke({"MakeItDouble", "Reward", 1});
  Play(1);
  EXPECT_TRUE(results.empty()) << "the ad is still open";
  Network().onVideoClosed.Invoke();
  EXPECT_EQ(engine::AudioListener::Volume(), 0.5f);
  Play(5);
  EXPECT_THAT(results, ElementsAre(true));

  Show();
  Network().onVideoOpened.Invoke();
  Network().onVideoClosed.Invoke();
  Play(1);
  // One second after closing, the reward still counts, so the answer may not be given at the
  // moment of closing.
  Network().onVideoRewarded.Invoke({"MakeItDouble", "Reward", 1});
  Play(5);
  EXPECT_THAT(results, ElementsAre(true, true)) << "the reward came late";

  Show();
  Network().onVideoOpened.Invoke();
  Network().onVideoClosed.Invoke();
  Play(5);
  // After five seconds the video has already been answered with false. The reward that comes now
  // must neither change that entry nor add another.
  Network().onVideoRewarded.Invoke({"MakeItDouble", "Reward", 1});
  Play(5);
  EXPECT_THAT(results, ElementsAre(true, true, false));
}

TEST_F(AdsTest, InterstitialsAreAskedForMoreAndMoreSeldom) {
  Network().hasInterstitials = false;
  std::vector<int64_t> failures;
  double start = engine::Time::SinceStartup();
  // Rounded to whole seconds, since a retry falls on a frame and not exactly on its second.
  Network().onInterstitialLoadFailed.Add(nullptr, [&](const std::string&) {
    failures.push_back(std::lround(engine::Time::SinceStartup() - start));
  });
  Tovra::Ads()->LoadInterstitial(nullptr, nullptr, nullptr);
  Play(31);
  // The waits double: 2, 4, 8 and 16 seconds. With a further doubling the next attempt comes at
  // 62, which lies within the 71 seconds played in all.
  EXPECT_THAT(failures, testing::ElementsAre(0, 2, 6, 14, 30));
  Network().hasInterstitials = true;
  Play(40);
  EXPECT_TRUE(Tovra::Ads()->IsInterstitialAvaible());
}

TEST_F(AdsTest, TheNetworkKnowsOfConsentBeforeItStarts) {
  using Consent = services::ConsentPlatform::Consent;
  struct Case {
    int age;
    const char* networks;
    bool isAsked;
    std::optional<bool> consent;
  };
  // The list counts only as a whole entry: 2878 among the numbers gives consent, while 12878 and
  // 28780 do not. A list that starts with 3, or an empty one while consent is required, leaves the
  // answer open. Where it is not required the answer is yes. For the player of 12 it stays open
  // even with 2878 in the list.
  for (const Case& c : {Case{30, "2~1.35.2878.41", true, true}, Case{30, "2~1.35.41", true, false},
                        Case{30, "1~12878.28780", true, false}, Case{30, "3~2878", true, {}},
                        Case{30, "", false, true}, Case{30, "1", false, true},
                        Case{30, "", true, {}}, Case{12, "2~2878", true, {}}}) {
    // The constructor has already loaded the game once, so every case needs a new start, with its
    // preferences in place before the game loads.
    StartAgain();
    platform->preferences.SetInt("PlayerAge", c.age);
    platform->preferences.SetText("IABTCF_AddtlConsent", c.networks);
    auto& consent = engine::State<services::ConsentPlatform>();
    consent.required = c.isAsked;
    bool wasTold = false;
    // Compared at the very moment the network starts. Consent that is set only afterwards leaves
    // this false.
    Network().onStarted.Add(nullptr, [&] { wasTold = Network().consent == c.consent; });
    LoadGame();
    EXPECT_TRUE(wasTold) << c.age << ", " << c.networks;
    EXPECT_EQ(Network().segment.name, c.age < 16 ? "minorUsers" : "adultUsers");
    EXPECT_EQ(Network().userId.size(), c.age < 16 ? 0 : 31);
    std::pair<std::string, std::string> child{"AdMob_TFCD", c.age < 16 ? "true" : "false"};
    EXPECT_THAT(Network().metaData, testing::Contains(child));
    EXPECT_EQ(consent.ConsentStatus(), c.isAsked ? Consent::Unknown : Consent::NotRequired);
  }
}

// The inn loads the next one while the player looks at this one.
TEST_F(AdsTest, NothingTakesTheAnswerOfTheAdOnTheScreen) {
  std::string told;
  // Writes who was answered and how, in order, so one string shows both a wrong sequence and a
  // surplus answer.
  auto tell = [&](const char* who) {
    return [&told, who](bool shown) { told += std::string(who) + (shown ? "+ " : "- "); };
  };
  // The load behind the open ad may succeed or fail. In neither case may it use up the first
  // caller's answer, which has to wait for the Close tap.
  for (bool loads : {true, false}) {
    told.clear();
    ASSERT_TRUE(Tovra::Ads()->IsInterstitialAvaible());
    Tovra::Ads()->ShowInterstitial(tell("first"), "GuestReview");
    Play(0.5);
    Network().hasInterstitials = loads;
    Tovra::Ads()->LoadInterstitial(nullptr, nullptr, tell("load"));
    Tovra::Ads()->ShowInterstitial(tell("second"), "GuestReview");
    EXPECT_EQ(told, "second- ");
    // Supply is restored before the ad closes, so that the next round finds an interstitial ready
    // again.
    Network().hasInterstitials = true;
    Play(0.5);
    Tap("Close");
    EXPECT_EQ(told, "second- first+ ") << loads;
    Play(3);
  }
}

TEST_F(AdsTest, AnInterstitialThatNeverOpensIsGivenUp) {
  std::vector<bool> closed;
  Network().answers = Answers::Never;
  Tovra::Ads()->ShowInterstitial([&](bool shown) { closed.push_back(shown); }, "GuestReview");
  // Still waiting after nine seconds and given up by the eleventh, with a single false.
  Play(9);
  EXPECT_TRUE(closed.empty());
  Play(2);
  EXPECT_THAT(closed, testing::ElementsAre(false));
}

TEST_F(AdsTest, InterstitialsAreNotForMinors) {
  std::vector<bool> closed;
  auto note = [&](bool shown) { closed.push_back(shown); };
  ASSERT_TRUE(Tovra::Ads()->IsInterstitialAvaible());
  Tovra::Ads()->ShowInterstitial(note, "GuestReview");
  Play(0.5);
  Tap("Close");
  EXPECT_THAT(closed, testing::ElementsAre(true));
  EXPECT_TRUE(Tovra::Ads()->IsInterstitialAvaible()) << "the next one is loaded";
  // The age changes while an interstitial is already loaded, so the refusal has to come when it is
  // shown.
  platform->preferences.SetInt("PlayerAge", 12);
  Tovra::Ads()->ShowInterstitial(note, "GuestReview");
  EXPECT_THAT(closed, testing::ElementsAre(true, false));
}

TEST_F(AdsTest, OfferwallPaysOnce) {
  double before = Gems();
  Tovra::Ads()->Init();
  Tovra::Ads()->ShowOfferwall();
  Play(0.1);
  Tap("Take");
  Play(1);
  ASSERT_TRUE(Tovra::PopUp()->IsPopupEnabled("Reward_Popup(Clone)"));
  // Taking the offer only opens the reward pop-up. The gems arrive after Collect, and then nothing
  // may remain owed.
  EXPECT_EQ(Gems(), before);
  Tap("Collect");
  Play(4);
  EXPECT_EQ(Gems(), before + 5);
  EXPECT_EQ(OwedRewards::Total(), 0);
}

TEST_F(AdsTest, AKilledGameStillOwesTheReward) {
  double before = Gems();
  engine::State<services::OfferwallService>().onEarned.Invoke("Gems", 1500);
  Play(1);
  EXPECT_EQ(TextOf("Content/Amount"), "1,500");
  platform->preferences.Flush();
  // Nobody has tapped Collect, so the debt must outlive the game, and the next load pays it
  // without a tap.
  Kill();
  LoadGame();
  Play(4);
  EXPECT_EQ(Gems(), before + 1500);
  EXPECT_EQ(OwedRewards::Total(), 0);
}

TEST_F(AdsTest, TheRewardIsPaidOnceWheneverTheGameIsKilled) {
  // The kills fall at different points after the Collect tap. Wherever one falls, the balance must
  // rise by 50, not by 0 or 100.
  for (double moment : {0.1, 0.8, 1.2, 1.6, 7.0}) {
    double before = Gems();
    engine::State<services::OfferwallService>().onEarned.Invoke("Gems", 50);
    Play(1);
    Tap("Collect");
    Play(moment);
    platform->preferences.Flush();
    Kill();
    LoadGame();
    Play(4);
    EXPECT_EQ(Gems(), before + 50) << "killed after " << moment;
    SaveManager::Serialize();
  }
}

TEST_F(AdsTest, ACreditWaitsForSomebodyWhoPaysIt) {
  double before = Gems();
  // Without the checker nobody takes up the credit when it is earned. It has to last until the
  // next start, where a new checker offers it for collecting.
  engine::Destroy(engine::FindFirst<OfferwallChecker>());
  Frame();
  engine::State<services::OfferwallService>().onEarned.Invoke("Gems", 5);
  Frame();
  run->Quit();
  Kill();
  LoadGame();
  Play(1);
  Tap("Collect");
  Play(4);
  EXPECT_EQ(Gems(), before + 5);
}

TEST_F(AdsTest, TransitionsHoldTouchesBack) {
  auto* transitions = Tovra::Transitions();
  int ended = 0;
  transitions->FadeIn(1, [&] { ++ended; });
  Play(0.5);
  EXPECT_NEAR(transitions->FadeValue(), 0.5, 0.05);
  EXPECT_FALSE(engine::EventSystem::Current());
  // The second fade replaces the first, whose callback is dropped: the sum is 10 and not 11. The
  // different increments show which callback ran.
  transitions->FadeIn(0.2f, [&] { ended += 10; });
  Play(0.5);
  EXPECT_EQ(ended, 10);
  EXPECT_TRUE(engine::EventSystem::Current());
  // A fade of zero length still calls back, which brings the sum to 110.
  transitions->FadeOut(0, [&] { ended += 100; });
  Play(0.1);
  EXPECT_EQ(ended, 110);
  EXPECT_EQ(transitions->FadeValue(), 0);
}

}  // namespace
}  // namespace framework
