// The market, support, privacy and the makers' other games, as the player finds them.
#include <gmock/gmock.h>

#include "ScreenGame.h"
#include "engine/core/SceneSearch.h"
#include "engine/platform/LocalDevice.h"
#include "inn/catalog/ZoneData.h"
#include "monetisation/support/ContactHelp.h"
#include "monetisation/support/TimeTravelerController.h"
#include "screens/PopUps.h"
#include "screens/market/MarketView.h"
#include "services/CCPA.h"
#include "services/ConsentPlatform.h"
#include "services/DialogCard.h"

namespace screens {
namespace {

using services::CCPA;

class MakersScreensTest : public ScreenGame {
 protected:
  // Also checks that the screen fits, so each test that opens one covers its layout. The instance
  // carries the name of its template with "(Clone)" added.
  SceneObject* Open(const std::string& name) {
    PopUps::Push(name);
    Play(0.6);
    ExpectFits(name + "(Clone)");
    return engine::FindObject(name + "(Clone)");
  }
  // Writes the preferences before the game is opened again, so that the new start finds them.
  void Relaunch() {
    platform->preferences.Flush();
    Reopen();
  }
  // Holds the addresses opened so far in this test; the list grows, so tests compare its size as
  // well. The cast needs the local device.
  const std::vector<std::string>& Opened() {
    return static_cast<engine::LocalUrlOpener&>(*platform->device.urls).opened;
  }
  static size_t Goods() { return engine::FindObject("Goods")->ChildCount(); }
};

TEST_F(MakersScreensTest, TheMarketSellsForTheHouse) {
  platform->Manual()->SetUtcNow({2026, 1, 6, 12});  // a Tuesday
  economy->SetSoftCurrency(5000);
  economy->SetHardCurrency(2);
  auto* market = Open("MarketScreen")->Get<MarketView>();
  ASSERT_EQ(Goods(), 4u);
  ASSERT_TRUE(Tap("Buy"));
  Play(0.3);
  // Tap doesn't tell which of the four places it hit, so the one now marked as sold is looked up.
  auto sold =
      std::ranges::find_if(market->ItemsOnStore(), [](auto& place) { return place->IsSold(); });
  ASSERT_NE(sold, market->ItemsOnStore().end());
  double paid = (*sold)->Item().costAmmounts[0];
  EXPECT_EQ(economy->SoftCurrency(), 5000 - paid);
  std::string name = (*sold)->InventoryItem()->DataName();
  // The purchase must reach the item of the house itself and not just the shelf, so its asset is
  // loaded by name and asked.
  auto* item = dynamic_cast<inn::IUnlockable*>(
      engine::Assets::Load<engine::DataAsset>("inn/house/Market/" + name));
  EXPECT_TRUE(item->UnlockData().IsUnlocked()) << name;

  economy->SetSoftCurrency(0);
  Tap("Buy");
  Play(1);
  EXPECT_TRUE(engine::FindObject("WarningNotEnoughMoney(Clone)"));
  Back();
  Play(1);
  // The two gems pay for one delivery and leave 0. The second tap can't be paid and must not push
  // the balance below zero.
  Tap("Restock");
  Play(0.3);
  EXPECT_EQ(economy->HardCurrency(), 0);
  // A place may be empty after a delivery, so it is tested before it is asked.
  EXPECT_TRUE(std::ranges::none_of(market->ItemsOnStore(),
                                   [](auto& place) { return place && place->IsSold(); }));
  Tap("Restock");
  EXPECT_EQ(economy->HardCurrency(), 0);
}

TEST_F(MakersScreensTest, TheMarketKnowsWhatWasBoughtElsewhere) {
  auto* market = Open("MarketScreen")->Get<MarketView>();
  // Gives the item to the player without the market's help; the shelf must show it as sold when
  // the screen opens again.
  market->ItemsOnStore()[0]->InventoryItem()->SetAmount(1);
  Back();
  Play(1);
  market = Open("MarketScreen")->Get<MarketView>();
  EXPECT_TRUE(market->ItemsOnStore()[0]->IsSold());
  EXPECT_FALSE(market->ItemsOnStore()[1]->IsSold());
}

TEST_F(MakersScreensTest, TheMarketTakesNoGemsForTheSameGoods) {
  auto* market = Open("MarketScreen")->Get<MarketView>();
  EXPECT_TRUE(engine::FindObject("Restock"));
  // Everything that isn't on the shelf now counts as owned, so a delivery could bring nothing new
  // and must not be offered.
  for (auto* item : market->Store()->GetAllInventoryItems()) {
    bool isShown = std::ranges::any_of(market->ItemsOnStore(), [item](auto& place) {
      return place && place->InventoryItem() == item;
    });
    if (!isShown) item->SetAmount(1);
  }
  Back();
  Play(1);
  Open("MarketScreen");
  EXPECT_FALSE(engine::FindObject("Restock"));
}

TEST_F(MakersScreensTest, UnpackingMoreBringsSomethingNew) {
  economy->SetHardCurrency(1000);
  auto* market = Open("MarketScreen")->Get<MarketView>();
  auto goods = [market] {
    // A set of the indices, so the same goods in another order count as the same.
    std::set<int> ids;
    for (auto& place : market->ItemsOnStore()) ids.insert(place->Index());
    return ids;
  };
  // Many rounds, because a delivery that repeats the old goods might happen only now and then.
  for (int i = 0; i < 200; ++i) {
    std::set<int> before = goods();
    market->OnRestockClicked();
    ASSERT_NE(goods(), before) << i;
  }
}

TEST_F(MakersScreensTest, TheMarketChargesWhatItShows) {
  // Ten seconds before Saturday, so the 20 seconds of play cross midnight with the market open.
  platform->Manual()->SetUtcNow({2026, 1, 9, 23, 59, 50});  // a Friday
  economy->SetSoftCurrency(5000);
  economy->SetHardCurrency(100);
  // The item may cost coins or gems, so both are added up: 5000 + 100 = 5100. The first tap must
  // leave this sum alone, and the second must lower it.
  auto money = [this] { return economy->SoftCurrency() + economy->HardCurrency(); };
  Open("MarketScreen");
  Play(20);  // the weekend's prices are lower
  Tap("Buy");
  EXPECT_EQ(money(), 5100) << "first it shows the new price";
  Tap("Buy");
  EXPECT_LT(money(), 5100);
}

TEST_F(MakersScreensTest, MailsTellOfTheDevice) {
  Open("SupportScreen");
  Tap("Suggestion");
  Tap("Write");
  ASSERT_EQ(Opened().size(), 1u);
  std::string version = engine::Assets::LoadText("GameVersion").value_or("");
  EXPECT_THAT(Opened()[0],
              testing::StartsWith("mailto:help%40burrowell.example?subject=Burrowell%20-%20%3A"));
  EXPECT_THAT(Opened()[0], testing::HasSubstr("%20-%20SUGGESTION&body=The%20next%20information"));
  EXPECT_THAT(Opened()[0], testing::HasSubstr("don%E2%80%99t"));
  // In a mailto address a plus sign is a plus and not a space, so spaces must be written as %20.
  EXPECT_EQ(Opened()[0].find('+'), std::string::npos);

  // At this age a question comes before the mail. No opens nothing, so the count stays at 1; Yes
  // opens a second address, which begins with "young".
  platform->preferences.SetInt("PlayerAge", 9);
  Tap("Write");
  Play(0.2);
  Tap("No");
  Tap("Write");
  Play(0.2);
  EXPECT_EQ(Opened().size(), 1u);
  Tap("Yes");
  ASSERT_EQ(Opened().size(), 2u);
  EXPECT_THAT(Opened()[1], testing::StartsWith("mailto:young%40"));
  // The letters stay the same but change places, and the dash is dropped.
  EXPECT_EQ(monetisation::ContactHelp::MixedId("ab-cd"), "adcb");
  EXPECT_EQ(monetisation::ContactHelp::MixedId("abcdef"), "acebdf");
}

TEST_F(MakersScreensTest, CountsHowOftenTheClockWasSetBack) {
  using monetisation::TimeTravelerController;
  EXPECT_EQ(TimeTravelerController::Mark(), "");
  for (const char* mark : {"-(1)*", "-(2)*"}) {
    // Each start with a clock one day behind the last adds one to the mark. A start without such a
    // step, as below, leaves it at 2.
    platform->Manual()->SetUtcNow(platform->clock->UtcNow().AddDays(-1));
    Relaunch();
    EXPECT_EQ(TimeTravelerController::Mark(), mark);
  }
  Relaunch();
  EXPECT_EQ(TimeTravelerController::Mark(), "-(2)*");
}

TEST_F(MakersScreensTest, OptOutsHoldOverARestart) {
  (new SceneObject("Dialogs"))->Add<services::DialogPresenter>();
  auto& consent = engine::State<services::ConsentPlatform>();
  // Where no consent form is required, the screen has no Options and offers its own switches
  // instead.
  consent.required = false;
  Open("PrivacyScreen");
  EXPECT_FALSE(engine::FindObject("Options"));
  EXPECT_FALSE(CCPA::isMinor());
  Tap("Switch");
  EXPECT_TRUE(CCPA::isGDPR());
  // The choice must survive a new start. It also takes away DoNotSell until the switch is tapped
  // again.
  Relaunch();
  EXPECT_TRUE(CCPA::isMinor());
  Open("PrivacyScreen");
  EXPECT_FALSE(engine::FindObject("DoNotSell")) << "nothing more to choose";
  Tap("Switch");
  EXPECT_FALSE(CCPA::isMinor());
  navigation->CloseAll();
  Play(1);

  Open("PrivacyScreen");
  Tap("DoNotSell");
  // Back closes just the dialog: the screen below stays open and nothing has been chosen.
  Back();
  Play(0.2);
  EXPECT_FALSE(CCPA::isCCPA());
  EXPECT_TRUE(navigation->IsAnyPopupOpen()) << "the key belonged to the dialog";
  Tap("DoNotSell");
  Frame();
  // Two dialogs follow each other. The first Accept stores the choice, and the game asks to quit
  // only after the second.
  Tap("Accept");
  Frame();
  EXPECT_TRUE(CCPA::isCCPA());
  auto& app = static_cast<engine::LocalAppControl&>(*platform->device.app);
  EXPECT_FALSE(app.quitRequested);
  Tap("Accept");
  EXPECT_TRUE(app.quitRequested);
  Relaunch();
  EXPECT_TRUE(CCPA::isCCPA());
}

TEST_F(MakersScreensTest, WhoAnsweredTheConsentFormCanAnswerAgain) {
  // Once the form has been answered, Options takes the place of DoNotSell and opens the form
  // again, where Deny withdraws the earlier consent.
  engine::State<services::ConsentPlatform>().Answer(true);
  Open("PrivacyScreen");
  EXPECT_FALSE(engine::FindObject("DoNotSell"));
  Tap("Options");
  Play(0.1);
  Tap("Deny");
  Play(0.1);
  EXPECT_FALSE(engine::State<services::ConsentPlatform>().AllowsPersonalAds());
  EXPECT_FALSE(engine::FindObject("Deny"));
}

TEST_F(MakersScreensTest, OtherGamesLeadToTheStore) {
  Play(0.5);
  Open("GamesScreen");
  // Looks at the first game in the list; at(0) throws if there is none. Look and Install open one
  // address each, in this order.
  engine::Pointer::Tap(PointOf(engine::FindObjects("GamesScreen/Look").at(0)));
  Tap("Install");
  EXPECT_THAT(Opened(), testing::ElementsAre(testing::StartsWith("https://apps.example/"),
                                             testing::EndsWith("/android")));
}

// The list is a day old at most; a game may be left open for longer.
TEST_F(MakersScreensTest, OnlyGamesThatAreKnownCanBeHad) {
  Play(0.5);
  // Whatever list was loaded in the first half second is now two days old, past its limit of one
  // day, so no game may offer Install.
  platform->Manual()->Advance(engine::TimeSpan::FromDays(2));
  Open("GamesScreen");
  EXPECT_THAT(engine::FindObjects("GamesScreen/Install"), testing::IsEmpty());
}

class MakersFitTest : public MakersScreensTest, public testing::WithParamInterface<Look> {};

TEST_P(MakersFitTest, EverythingFits) {
  SetLook(GetParam());
  for (const char* name : {"MarketScreen", "SupportScreen", "PrivacyScreen", "GamesScreen"}) {
    // Open itself checks the fit, so the loop needs no check of its own. Closing everything lets
    // the next screen be measured alone.
    Open(name);
    navigation->CloseAll();
    Play(1);
  }
}

INSTANTIATE_TEST_SUITE_P(Phones, MakersFitTest,
                         testing::Values(Look{540, 960, "en"}, Look{540, 960, "de"},
                                         Look{540, 1170, "es"}, Look{768, 1024, "ja"}),
                         LookName);

}  // namespace
}  // namespace screens
