// The player's way through the zones: arrows, signs and what follows a purchase.
#include "ScreenGame.h"
#include "inn/catalog/IapProduct.h"
#include "inn/catalog/ZoneData.h"
#include "inn/economy/DailyRewardsManager.h"
#include "inn/messages/GameplayMessages.h"
#include "screens/shop/IapProductView.h"
#include "screens/zones/PurchaseZoneConfirmationView.h"

namespace screens {
namespace {

using inn::UnlockData;

// Collects the recipe names from MenuItemUnlocked events. It subscribes on construction, so a test
// creates it before the purchase whose news it wants to hear.
struct RecipeNews : engine::Tracked {
  RecipeNews() { toolkit::EventBus::Instance().SubscribeListener(this, &RecipeNews::OnNews); }
  void OnNews(toolkit::IEventPublisher*, const inn::MenuItemUnlocked& news) {
    heard.push_back(news.Recipe->Name());
  }
  std::vector<std::string> heard;
};

class ZoneScreensTest : public ScreenGame {
 protected:
  static inn::ZoneData* Zone(const std::string& name) {
    return engine::Assets::Load<inn::ZoneData>("inn/Zones/" + name);
  }
  void GoToCafe() {
    hotel->SelectZone(cafe);
    Play(1);
  }
  // A price on the sign.
  void TapPrice(const std::string& path) {
    SceneObject* price = engine::FindObject("CafeSign")->Find("Sign/Board/" + path);
    // Tapping a price also checks that the sign shows that variant now. A failed ASSERT leaves
    // only this helper, and the test goes on after the call.
    ASSERT_TRUE(price && price->IsActive()) << path;
    engine::Pointer::Tap(PointOf(price));
    Frame();
  }

  // Loaded anew for each test, after the constructor of ScreenGame has run.
  inn::ZoneData* cafe = Zone("Cafe");
};

// With too little reputation there is no arrow up from Rooms, though the neighbour on the same
// floor can be reached. 60 points bring the arrow, and the cafe can then be visited while it is
// still locked.
TEST_F(ZoneScreensTest, ArrowsLeadToTheNeighboursOnceTheInnIsKnown) {
  EXPECT_FALSE(engine::FindObject("GoUp"));
  // A shop's closed tab leads there all the same.
  hotel->SelectZone(Zone("Pond"));
  Play(1);
  ASSERT_TRUE(Tap("GoLeft"));
  EXPECT_EQ(hotel->CurrentZone(), Zone("Rooms"));
  EXPECT_FALSE(engine::FindObject("GoUp"));
  economy->AddCurrency(60, inn::CurrencyType::Reputation);
  Play(1);
  // The gained reputation puts up a celebration, which is closed before the arrows are tapped.
  navigation->CloseAll();
  Play(1);
  EXPECT_FALSE(engine::FindObject("GoDown"));
  ASSERT_TRUE(Tap("GoUp"));
  EXPECT_EQ(hotel->CurrentZone(), cafe);
  EXPECT_FALSE(engine::FindObject("Furniture")) << "there is nothing to buy in a closed zone";
  EXPECT_FALSE(engine::FindObject("Food"));
  ASSERT_TRUE(Tap("GoDown"));
  ASSERT_TRUE(Tap("GoRight"));
  EXPECT_EQ(hotel->CurrentZone(), Zone("Pond"));
}

TEST_F(ZoneScreensTest, SellsAZoneEarly) {
  RecipeNews recipes;
  double price = cafe->PurchaseData().Price();
  // Ten coins more than the price: a balance of exactly 10 at the end shows that the zone was paid
  // for once.
  economy->SetSoftCurrency(price + 10);
  GoToCafe();
  TapPrice("Early/EarlyPrice");
  // The second tap must not open a second window, which the stack count of 1 checks.
  TapPrice("Early/EarlyPrice");
  Play(1);
  EXPECT_EQ(navigation->NavigationStackCount(), 1);
  // The player can afford the zone, so no package is offered, unlike in
  // WhoCannotPayIsOfferedAPackage.
  EXPECT_FALSE(engine::FindObject("Package"));
  // Impatient tapping: the taps after the first must not charge again.
  for (int i = 0; i < 3; ++i) Tap("Pay");
  EXPECT_EQ(economy->SoftCurrency(), 10);
  EXPECT_TRUE(cafe->UnlockData().IsUnlocked());
  Play(1);
  EXPECT_FALSE(engine::FindObject("CafeSign"));
  EXPECT_TRUE(engine::FindObject("Furniture"));
  // The zone's recipe is told of once.
  Tap("Done");
  Tap("Done");
  EXPECT_EQ(recipes.heard, std::vector<std::string>{"Cappuccino"});
  Play(1);
  EXPECT_TRUE(engine::FindObject("WarningFoodUnlocked"));
}

TEST_F(ZoneScreensTest, TakesThePriceThatWasChosen) {
  economy->AddCurrency(cafe->UnlockData().ReputationNeeded(), inn::CurrencyType::Reputation);
  Play(1);
  navigation->CloseAll();
  Play(1);
  economy->SetHardCurrency(100);
  // With no coins and 100 of the hard currency only the second price can be paid, so the outcome
  // tells which price the window took.
  economy->SetSoftCurrency(0);
  GoToCafe();
  TapPrice("ForSale/Promotion/Price1");
  Play(1);
  // The window was opened from Price1, so this must fail for want of coins and not fall back on
  // the hard currency.
  Tap("PayLess");
  EXPECT_FALSE(cafe->UnlockData().IsUnlocked()) << "no coins";
  navigation->CloseAll();
  Play(1);
  TapPrice("ForSale/Promotion/Price2");
  Play(1);
  Tap("PayLess");
  EXPECT_TRUE(cafe->UnlockData().IsUnlocked());
  // Price2 is taken from the discount data, so this also shows that the reduced price was charged
  // and not the normal one.
  EXPECT_EQ(economy->HardCurrency(), 100 - cafe->DiscountPurchaseData().Price2().Price());
}

TEST_F(ZoneScreensTest, AnOfferEndsThatBeganWhileThePlayerWasElsewhere) {
  GoToCafe();
  hotel->SelectZone(Zone("Rooms"));
  // The cafe reaches its reputation while Rooms is the current zone, so its sign has to find the
  // offer running when the player comes back.
  economy->AddCurrency(cafe->UnlockData().ReputationNeeded(), inn::CurrencyType::Reputation);
  Play(1);
  navigation->CloseAll();
  Play(1);
  GoToCafe();
  SceneObject* offer = engine::FindObject("CafeSign")->Find("Sign/Board/ForSale/Promotion");
  EXPECT_TRUE(offer->IsActive());
  // Two days on, the promotion has to give way to the normal prices while the player stays in the
  // zone.
  platform->Manual()->SetUtcNow(platform->clock->UtcNow().AddDays(2));
  Play(1);
  EXPECT_FALSE(offer->IsActive());
  // The tap is itself the check: TapPrice fails unless the normal price is active.
  TapPrice("ForSale/Normal/Price1");
}

TEST_F(ZoneScreensTest, TellsOnceOfAZoneThatCostsLess) {
  engine::Assets::Load<inn::DailyRewardsManager>("calendar/DailyRewards")->ClaimTodayReward({}, 1);
  Play(2);
  economy->AddCurrency(cafe->UnlockData().ReputationNeeded(), inn::CurrencyType::Reputation);
  // Time enough for the zone's warning to appear, were it not held back by the open celebration.
  Play(4);
  EXPECT_FALSE(engine::FindObject("WarningZoneDiscovered(Clone)"))
      << "the level is celebrated first";
  navigation->CloseAll();
  Play(4);
  ASSERT_TRUE(engine::FindObject("WarningZoneDiscovered(Clone)"));
  ExpectFits("WarningZoneDiscovered(Clone)");
  Tap("Visit");
  Play(5);
  EXPECT_EQ(hotel->CurrentZone(), cafe);
  // Visiting closes the warning, and no second one follows it.
  EXPECT_FALSE(navigation->IsAnyPopupOpen());
}

TEST_F(ZoneScreensTest, WhoCannotPayIsOfferedAPackage) {
  // Without coins the confirmation window has to add a package, here the starter pack, to the zone
  // it sells.
  economy->SetSoftCurrency(0);
  GoToCafe();
  TapPrice("Early/EarlyPrice");
  Play(1);
  ExpectFits("WarningPurchaseZone(Clone)");
  SceneObject* package = engine::FindObject("Package");
  ASSERT_TRUE(package);
  auto* starter = engine::Assets::Load<inn::IapProduct>("shop/Products/StarterPack");
  EXPECT_EQ(package->GetInChildren<IapProductView>()->Product(), starter);
}

TEST_F(ZoneScreensTest, TheTabOfAClosedZoneLeadsThere) {
  // Published directly, in place of a tap on the closed tab in the shop.
  toolkit::EventBus::Instance().PublishEvent(nullptr, inn::ZoneLockedTriggered{.Zone = cafe});
  Play(1);
  ASSERT_TRUE(Tap("Visit"));
  Play(1);
  EXPECT_FALSE(navigation->IsAnyPopupOpen());
  EXPECT_EQ(hotel->CurrentZone(), cafe);
}

}  // namespace
}  // namespace screens
