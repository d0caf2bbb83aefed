/*
 * Plays the HUD with real frames and reads its labels, bars and positions as a player would see
 * them. Tests change the economy or publish an event, let some time pass and look at the result,
 * so the lengths of play are part of what is tested: some checks come in the middle of an
 * animation. The tests of tips share a counter that starts with 100 tips, and follow them from the
 * HUD through the pop-up to the balance.
 */
#include "ScreenGame.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Slider.h"
#include "inn/catalog/CharacterData.h"
#include "inn/economy/TipsCounter.h"
#include "inn/messages/GameplayMessages.h"
#include "inn/messages/ViewMessages.h"
#include "screens/hud/CounterAmountView.h"

namespace screens {
namespace {

using inn::CurrencyType;
using inn::TipsCounter;

class HudTest : public ScreenGame {
 protected:
  // Reads the label as a number; std::stod throws if the text doesn't begin with one.
  double Shown(const char* counter) { return std::stod(TextOf(std::string(counter) + "/Text")); }
};

TEST_F(HudTest, BalancesCountUpAndDropAtOnce) {
  economy->SetSoftCurrency(1000);
  Play(1);
  EXPECT_EQ(TextOf("Coins/Text"), "1000");
  economy->SetSoftCurrency(1004);
  EXPECT_EQ(Shown("Coins"), 1004) << "a small gain is shown at once";
  economy->SetSoftCurrency(2004);
  // Between 1004 and 2004 the number is still on its way after a quarter of a second, and has
  // arrived 0.4 seconds later.
  Play(0.25);
  EXPECT_GT(Shown("Coins"), 1100);
  EXPECT_LT(Shown("Coins"), 1900);
  Play(0.4);
  EXPECT_EQ(Shown("Coins"), 2004);
  // A loss isn't animated: the label must be right before any further frame is played.
  economy->SetSoftCurrency(10);
  EXPECT_EQ(Shown("Coins"), 10);

  hud->SetActive(false);
  economy->SetSoftCurrency(500);
  hud->SetActive(true);
  EXPECT_EQ(Shown("Coins"), 500) << "the first value isn't counted";
}

TEST_F(HudTest, MoneyFliesToItsCounter) {
  economy->SetSoftCurrency(0);
  // The money counts when it lands, not when it takes off: the balance is still 0 after 0.2
  // seconds and 25 after a full second.
  economy->AddCurrencyFromParticles(25, {0, 2, 0}, CurrencyType::SoftCurrency, false);
  Play(0.2);
  EXPECT_EQ(economy->SoftCurrency(), 0);
  SceneObject* coin = hud->Find("Particles")->Child(0);
  EXPECT_TRUE(coin->IsActive());
  Play(0.8);
  EXPECT_EQ(economy->SoftCurrency(), 25);
  SceneObject* icon = hud->Find("Safe/Coins/Icon");
  EXPECT_LT(Distance(coin->Position(), icon->Position()), 0.5f);
}

TEST_F(HudTest, ShowsTheLevelAndTheWayToTheNext) {
  economy->SetReputation(30);
  Play(0.5);
  EXPECT_EQ(TextOf("Star/Text"), "2");
  EXPECT_EQ(TextOf("Bar/Text"), "30/50");
  auto* bar = hud->Find("Safe/Level/Bar")->Get<engine::Slider>();
  // The bar measures the way within the level, not from zero. A value of 0.2 fits a level that
  // starts at 25: (30 - 25) / (50 - 25), while 30/50 would give 0.6.
  EXPECT_FLOAT_EQ(bar->Value(), 0.2f);
  economy->SetReputation(1e6);
  Play(0.5);
  EXPECT_EQ(bar->Value(), 1) << "nothing comes after the last level";
}

TEST_F(HudTest, TicketsSlideInWhileTheyArrive) {
  SceneObject* tickets = hud->Find("Safe/Tickets");
  // The counter is in view when its anchored position is below zero, and out of view at zero or
  // above.
  auto isSeen = [&] { return tickets->Rect()->AnchoredPosition().y < 0; };
  EXPECT_FALSE(isSeen());
  inn::RewardsManager::Instance()->ClaimReward(3, CurrencyType::AdTicket);
  Play(2);
  EXPECT_TRUE(isSeen());
  Play(2);
  EXPECT_FALSE(isSeen());
  EXPECT_EQ(Shown("Tickets"), economy->AdTicket());
}

TEST_F(HudTest, CentralMessageShowsTheLastForItsWholeTime) {
  auto say = [](const char* text) {
    toolkit::EventBus::Instance().PublishEvent(nullptr,
                                               inn::CentralMessageRequested{.Message = text});
  };
  say("One");
  Play(1.5);
  say("Two");
  // The second message is 1.5 seconds old here and the first would be 3. If Two inherited the time
  // of One, it would be gone already; 0.6 seconds later it has to be.
  Play(1.5);
  EXPECT_EQ(TextOf("Toast/Text"), "Two");
  Play(0.6);
  EXPECT_FALSE(engine::FindObject("Toast"));
}

TEST_F(HudTest, TellsOnceThatNothingCanBeSaved) {
  // Without its folder the store can't write, so Flush fails. The folder gets its name back at the
  // end, and saving must work again.
  std::filesystem::rename(folder.path, folder.path + "-away");
  platform->preferences.SetInt("Anything", 1);
  EXPECT_FALSE(platform->preferences.Flush());
  // Switching the HUD off and on lets it start anew after the failed save.
  hud->SetActive(false);
  hud->SetActive(true);
  Play(5);
  EXPECT_EQ(TextOf("Toast/Text"), framework::Localization::Get("HUD_NOT_SAVED"));
  Play(8);
  // Looks once a second for twenty seconds, so a toast that came back for a short time would be
  // noticed as well.
  for (int i = 0; i < 20; ++i, Play(1)) EXPECT_FALSE(engine::FindObject("Toast"));
  std::filesystem::rename(folder.path + "-away", folder.path);
  EXPECT_TRUE(platform->preferences.Flush());
}

TEST_F(HudTest, TheRingFillsWithEachInvitation) {
  using inn::PromoteEvents;
  int invitations = 0;
  struct Listener : engine::Tracked {
    int* count;
    void OnClicked(toolkit::IEventPublisher*, const PromoteEvents::PromoteClicked&) { ++*count; }
  } listener;
  // The handler writes through this pointer, so it must be set before the first tap.
  listener.count = &invitations;
  toolkit::EventBus& bus = toolkit::EventBus::Instance();
  bus.SubscribeListener(&listener, &Listener::OnClicked);
  for (int i = 0; i < 3; ++i) Tap("InviteButton");
  EXPECT_EQ(invitations, 3);
  // 6 of 8 invitations fill the ring to 6 / 8 = 0.75.
  bus.PublishEvent(nullptr, PromoteEvents::PromoteStatusUpdated{.Status = {8, 6}});
  Play(0.2);
  auto* ring = hud->Find("Safe/Invite/RingFill")->Get<engine::Picture>();
  EXPECT_FLOAT_EQ(ring->fillAmount, 0.75f);
  bus.PublishEvent(nullptr, PromoteEvents::PromoteCompleted{});
  Play(0.2);
  EXPECT_EQ(ring->fillAmount, 0);
}

class TipsTest : public HudTest {
 protected:
  TipsTest() {
    economy->SetSoftCurrency(0);
    counter->SetTips(100);
    Play(0.5);
  }
  // Initialised after the base class has set up the game and before the constructor's body, which
  // already uses it.
  TipsCounter* counter = TipsCounter::GetCounter("ReceptionCounter");
};

TEST_F(TipsTest, AreCollectedOnce) {
  EXPECT_EQ(TextOf("Tips/Name"), "100");
  Tap("Tips");
  Play(0.6);
  ASSERT_TRUE(navigation->IsPopupEnabled("CollectedTipsScreen"));
  EXPECT_EQ(TextOf("Amount/Text"), "100");
  EXPECT_FALSE(engine::FindObject("Bonus")) << "nobody gives one yet";
  Tap("Claim");
  // The second tap comes while the pop-up is closing and must not pay the 100 again.
  Tap("Claim");
  Play(3);
  EXPECT_FALSE(navigation->IsAnyPopupOpen());
  EXPECT_EQ(economy->SoftCurrency(), 100);
  EXPECT_EQ(counter->Tips(), 0);

  Tap("Tips");
  Play(0.6);
  Tap("Claim");
  Play(0.6);
  EXPECT_TRUE(navigation->IsAnyPopupOpen()) << "there is nothing to collect";
}

TEST_F(TipsTest, TheBellboyAddsToThem) {
  engine::Assets::Load<inn::CharacterData>("inn/Managers/Bellboy")->SetUsing(true, true);
  Tap("Tips");
  Play(0.6);
  // A quarter of the 100 tips is 25, so the claim below pays 125.
  EXPECT_EQ(TextOf("Bonus/Share"), "+25%");
  EXPECT_EQ(TextOf("Bonus/Value"), "+25");
  Tap("Claim");
  Play(3);
  EXPECT_EQ(economy->SoftCurrency(), 125);
}

TEST_F(TipsTest, TheScreenForgetsItsCounterHoweverItCloses) {
  Tap("Tips");
  Play(0.6);
  // Leaves without a claim. The next visit must show the new 7 and not the old 100.
  navigation->PopNavigationItem();
  Play(0.6);
  counter->SetTips(7);
  Play(0.5);
  Tap("Tips");
  Play(0.6);
  EXPECT_EQ(TextOf("Amount/Text"), "7");
  navigation->PopNavigationItem();
  // After closing, the screen must no longer follow the counter, so its label keeps the 7.
  counter->SetTips(8);
  EXPECT_EQ(navigation->Owner()
                ->Find("CollectedTipsScreen/Panel/Content/Amount/Text")
                ->Get<engine::Label>()
                ->Text(),
            "7");
}

TEST_F(TipsTest, ACounterThatIsNotThereOpensNothing) {
  auto* view = (new SceneObject("Unknown"))->Add<CounterAmountView>();
  Frame();
  // Called directly on a view whose name belongs to no counter of the inn; the click must simply
  // do nothing.
  view->OnTipsClicked();
  EXPECT_FALSE(navigation->IsAnyPopupOpen());
}

}  // namespace
}  // namespace screens
