// The screens that bring the player back: gifts, quests and the shop.
#include <gmock/gmock.h>

#include "ScreenGame.h"
#include "engine/core/SceneSearch.h"
#include "inn/catalog/FurnitureSkinBundle.h"
#include "inn/catalog/IapProduct.h"
#include "inn/economy/DailyRewardsManager.h"
#include "inn/messages/GameplayMessages.h"
#include "inn/messages/ViewMessages.h"
#include "inn/quests/QuestDescriptionData.h"
#include "screens/levelup/PendingLevels.h"
#include "services/AdNetwork.h"

namespace screens {
namespace {

class ReturnScreensTest : public ScreenGame {
 protected:
  ReturnScreensTest() {
    // The clock is set before reopening, so that the game starts on a fixed day and the gift and
    // the season's offers are the same in each run.
    platform->Manual()->SetUtcNow({2026, 12, 10, 9});
    Reopen();
  }
  // A good inn, its celebration over and today's gift waiting.
  void Grow(double reputation = 140) {
    // The reputation can bring level-up screens one after another, so three rounds look for one
    // and claim it.
    economy->AddCurrency(reputation, inn::CurrencyType::Reputation);
    for (int i = 0; i < 3; ++i) {
      Play(1);
      if (engine::FindObject("LevelUpScreen")) Tap("LevelUpScreen/Claim");
    }
    navigation->CloseAll();  // the new guest
    Play(2);
  }
  // Takes "Screen/Button" or a single name. The button is searched only within the named screen,
  // as names like "Claim" occur on several. If the screen is missing nothing is touched and false
  // is returned, so a tap on something optional does no harm.
  bool Tap(const std::string& path) {
    size_t slash = path.find('/');
    SceneObject* object = engine::FindObject(path.substr(0, slash));
    if (object && slash != std::string::npos) {
      for (auto* each : object->GetAllInChildren<engine::RectTransform>()) {
        // With several matches the last one is tapped; with none it is the screen itself.
        if (each->Owner()->Name() == path.substr(slash + 1)) object = each->Owner();
      }
    }
    if (!object) return false;
    engine::Pointer::Tap(PointOf(object));
    Frame();
    return true;
  }
  void TakeGift() {
    // After 61 seconds the gift has opened by itself, so it can be claimed without a button.
    Play(61);
    Tap("DailyRewardsScreen/Claim");
    CloseReminder();
  }
  // Of the season's bundle or of the new zone: one of them follows the gift.
  void CloseReminder() {
    std::set<std::string> reminders;
    // Looks once a second for half a minute. The set counts a reminder once however long it stays,
    // so both kinds would give 2 and none would give 0, and either fails.
    for (int i = 0; i < 30; ++i) {
      Play(1);
      for (const char* name : {"WarningBundleAvailable", "WarningZoneDiscovered"}) {
        if (!engine::FindObjects(name).empty()) reminders.insert(name);
      }
      if (navigation->IsAnyPopupOpen()) Back();
    }
    EXPECT_EQ(reminders.size(), 1u);
  }
  void OpenShop(inn::ShopCategory category) {
    toolkit::EventBus::Instance().PublishEvent(nullptr,
                                               inn::OpenIAPShopRequested{.Category = category});
    Play(1);
  }
  static inn::IapProduct* Product(const std::string& name) {
    return engine::Assets::Load<inn::IapProduct>("shop/Products/" + name);
  }
  // Coins still flying to the counter are not in the balance yet. They are settled before reading,
  // so that comparing two balances does not depend on how far an animation has come.
  double Settled(double (inn::EconomyManager::*balance)()) {
    economy->InFlight().Settle();
    return (economy->*balance)();
  }
};

// What was earned comes first, then one thing that nobody asked for; the next one at the next
// start.
TEST_F(ReturnScreensTest, WelcomesThePlayerBack) {
  for (const char* item : {"Room2", "Room3", "Room4", "Room5", "ReceptionCounter"}) {
    for (inn::FurnitureSkinData* skin : Item(item)->Skins()) Item(item)->SetCurrentSkin(skin);
  }
  PendingLevels::Add(90);  // holds up nothing
  Reopen();
  Play(2);
  Tap("LevelUpScreen/Claim");
  Play(3);
  ASSERT_TRUE(engine::FindObject("DailyRewardsScreen"));
  // The gift stands alone, with nothing stacked over or under it.
  EXPECT_EQ(navigation->NavigationStackCount(), 1);
  Tap("DailyRewardsScreen/Claim");
  // What it brought is celebrated first.
  for (int i = 0; i < 10 && !engine::FindObject("RoadmapView(Clone)"); ++i) {
    Play(2);
    if (engine::FindObject("WarningGuestUnlocked")) Back();
    Tap("LevelUpScreen/Claim");
    // Little money in each round, so that the map has a next zone that cannot be afforded yet and
    // names the coins still needed.
    economy->SetSoftCurrency(16);
  }
  Play(2);
  EXPECT_THAT(TextOf("Panel/Text"), testing::ContainsRegex(" [0-9.]+k? more coins"))
      << "there is money to be saved";
  for (int i = 0; i < 4; ++i) {
    engine::Pointer::Tap({270, 480});
    Play(0.5);
  }
  // Whoever looks at the map may close it again, though it lights the next zone.
  engine::Pointer::Tap(PointOf(engine::FindObject("RoadmapView(Clone)")->Find("Panel/Close")));
  // A whole minute, to show that the second reminder does not follow in the same session. It comes
  // after the reopening below.
  Play(60);
  EXPECT_FALSE(navigation->IsAnyPopupOpen());

  Reopen();
  Play(10);
  EXPECT_TRUE(engine::FindObject("WarningBundleAvailable(Clone)"));
  Back();
  Play(60);
  EXPECT_FALSE(navigation->IsAnyPopupOpen());
}

TEST_F(ReturnScreensTest, ANewPlayerSeesNothingOfIt) {
  // Longer than the 61 seconds after which the gift opens in a grown inn.
  Play(70);
  EXPECT_FALSE(navigation->IsAnyPopupOpen());
  for (const char* name : {"DailyRewardsButton", "QuestsButton", "ShopButton", "ShopBanner"}) {
    EXPECT_FALSE(engine::FindObject(name)) << name;
  }
}

TEST_F(ReturnScreensTest, TodaysGiftOpensByItself) {
  Grow();
  Play(61);
  ASSERT_TRUE(engine::FindObject("DailyRewardsScreen"));
  ExpectFits("DailyRewardsScreen");
  Back();
  Play(1);
  EXPECT_TRUE(engine::FindObject("DailyRewardsScreen")) << "the back key loses no gift";
  double coins = Settled(&inn::EconomyManager::SoftCurrency);
  Tap("DailyRewardsScreen/Claim");
  // The second tap must not pay again: the balance grows by 60, not by 120.
  Tap("DailyRewardsScreen/Claim");
  Play(1);
  EXPECT_EQ(Settled(&inn::EconomyManager::SoftCurrency), coins + 60);
  EXPECT_FALSE(engine::FindObject("DailyRewardsScreen"));
  EXPECT_TRUE(framework::PopupNavigationController::AllowBackButton());
  CloseReminder();
  // With today's gift already taken, the same screen offers "Done" and nothing to claim.
  Tap("DailyRewardsButton");
  Play(1);
  EXPECT_TRUE(engine::FindObject("Done"));
}

TEST_F(ReturnScreensTest, QuestsKeepTheirOrder) {
  Grow();
  TakeGift();
  auto quest = [](const char* name) {
    return engine::Assets::Load<inn::QuestDescriptionData>(std::string("quests/Daily/") + name);
  };
  // Enough progress to bring these two quests to the top of the list, the checks below expect them
  // there in this order.
  for (int i = 0; i < 30; ++i) quest("PickGold")->Add();
  for (int i = 0; i < 5; ++i) quest("Invite")->Add();
  Tap("QuestsButton");
  Play(1);
  ExpectFits("QuestsScreen(Clone)");
  // Reads the screen anew at each call, so the same function shows the order before and after the
  // claim. Only labels called "Name" directly on a card count.
  auto order = [] {
    std::vector<std::string> names;
    for (auto* label :
         engine::FindObject("QuestsScreen(Clone)")->GetAllInChildren<engine::Label>()) {
      if (label->Owner()->Parent()->Name() == "QuestCard(Clone)" && label->Name() == "Name")
        names.push_back(label->Text());
    }
    return names;
  };
  ASSERT_EQ(order().size(), 6u);
  EXPECT_EQ(order()[0], "Shiny things");
  EXPECT_EQ(order()[1], "Hello there!");
  Tap("QuestCard(Clone)/Claim");
  Play(0.2);
  EXPECT_TRUE(quest("PickGold")->IsClaimed());
  // The claimed quest goes from the first to the last of six places and the next one moves up.
  EXPECT_EQ(order()[0], "Hello there!");
  EXPECT_EQ(order()[5], "Shiny things");
}

TEST_F(ReturnScreensTest, TheShopTakesThePriceAndDelivers) {
  Grow();
  TakeGift();
  economy->SetHardCurrency(30);
  double coins = Settled(&inn::EconomyManager::SoftCurrency);
  OpenShop(inn::ShopCategory::Goods);
  ExpectFits("ShopScreen");
  Tap("CoinSack/Pay");
  Play(2);
  // The sack is worth 115 minutes of tips, so at 4 coins a minute it would bring 460. Its price is
  // 30 - 5 = 25 gems.
  EXPECT_EQ(Settled(&inn::EconomyManager::SoftCurrency),
            coins + 115 * inn::EconomyManager::TipsPerMinute());
  EXPECT_EQ(economy->HardCurrency(), 5);
  // The 5 gems left do not cover 25, so this tap must bring only the warning and take nothing.
  Tap("CoinSack/Pay");
  Play(1);
  EXPECT_TRUE(engine::FindObject("WarningNotEnoughMoney(Clone)"));
  EXPECT_EQ(economy->HardCurrency(), 5);
}

TEST_F(ReturnScreensTest, AdsDoubleGiftsAndPayForGoods) {
  constexpr float kAdSeconds = 8;
  Grow();
  economy->SetAdTicket(0);
  Play(61);
  double coins = Settled(&inn::EconomyManager::SoftCurrency);
  Tap("DailyRewardsScreen/Double");
  Play(kAdSeconds);
  // Twice the 60 coins of the plain gift.
  EXPECT_EQ(Settled(&inn::EconomyManager::SoftCurrency), coins + 120);
  Tap("DailyRewardsScreen/Done");
  CloseReminder();

  OpenShop(inn::ShopCategory::Goods);
  economy->SetHardCurrency(0);
  // Without a video to show, the offer must pay nothing.
  engine::State<services::AdNetwork>().hasVideos = false;
  Tap("SponsoredGems/Watch");
  Play(1);
  Back();
  Play(1);
  EXPECT_EQ(Settled(&inn::EconomyManager::HardCurrency), 0);
  engine::State<services::AdNetwork>().hasVideos = true;
  // Once paid, it rests.
  for (int tap = 0; tap < 2; ++tap) {
    // The first round pays 3 gems. The second must add none, which is why both expect the same
    // balance.
    Tap("SponsoredGems/Watch");
    Play(kAdSeconds);
    EXPECT_EQ(Settled(&inn::EconomyManager::HardCurrency), 3);
  }
}

TEST_F(ReturnScreensTest, ABundleIsBoughtWhole) {
  Grow();
  TakeGift();
  economy->SetHardCurrency(100);
  OpenShop(inn::ShopCategory::Bundles);
  ExpectFits("ShopScreen");
  toolkit::EventBus::Instance().PublishEvent(
      nullptr, inn::OpenFurnitureBundleTriggered{.Product = Product("Snow")});
  Play(1);
  ExpectFits("SkinBundleCatalog(Clone)");
  Tap("SkinBundleCatalog(Clone)/Pay");
  Play(2);
  EXPECT_TRUE(Product("Snow")->IsPurchased());
  // The bundle costs 100 - 64 = 36 gems, taken once for the whole of it.
  EXPECT_EQ(economy->HardCurrency(), 64);
  EXPECT_TRUE(engine::FindObject("WarningBundleUnlocked(Clone)"));
}

}  // namespace
}  // namespace screens
