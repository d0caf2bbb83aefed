// The player's way through the furniture shop, by touch.
#include "ScreenGame.h"
#include "engine/ui/Picture.h"
#include "inn/catalog/ProductsCatalogData.h"
#include "inn/messages/EconomyMessages.h"
#include "inn/messages/ViewMessages.h"
#include "screens/catalogs/CatalogTabController.h"
#include "screens/catalogs/ProductsCatalogView.h"
#include "screens/furniture/FurnitureSkinCatalogView.h"
#include "toolkit/records/StatisticsController.h"

namespace screens {
namespace {

class FurnitureShopTest : public ScreenGame {
 protected:
  // An empty name publishes a request without furniture, which opens the list of items; a name
  // opens the skins of that item. The second of play gives the shop time to open.
  void OpenAt(const std::string& item) {
    toolkit::EventBus::Instance().PublishEvent(
        nullptr, inn::OpenFurnitureRequested{.Furniture = item.empty() ? nullptr : Item(item)});
    Play(1);
  }
  // Looked up anew at each call, so OnCard can be used only while the view of skins is in the
  // scene.
  static FurnitureSkinCatalogView* Skins() { return engine::FindFirst<FurnitureSkinCatalogView>(); }
  // A part of the card that shows this skin.
  SceneObject* OnCard(size_t skin, const std::string& part) {
    // The index must belong to a card that exists: without one the result is null, and the tests
    // use it unchecked.
    auto* card = Skins()->Catalog()->GetItemByIndex(static_cast<int>(skin));
    return card ? card->Owner()->Find(part) : nullptr;
  }
  // Taps the point on the screen where the object stands, instead of calling its button, then runs
  // one frame so that the game can react.
  void Tap(SceneObject* object) {
    engine::Pointer::Tap(PointOf(object));
    Frame();
  }
  using ScreenGame::Tap;
  static bool IsOpen(const std::string& name) { return engine::FindObject(name) != nullptr; }

  static constexpr const char* kBuy = "Available/ForSale/Buy";
};

TEST_F(FurnitureShopTest, BuysOnceAndShowsTheNewThing) {
  double price = Skin("Room2", 0)->PurchaseData().Price();
  double reputation = economy->Reputation();
  // Leaves exactly 1000 after one purchase, so a second payment would show in the balance.
  economy->SetSoftCurrency(price + 1000);
  OpenAt("Room2");
  Tap(OnCard(0, kBuy));
  // Taps on a pop-up that is still opening are too early.
  Tap("Pay");
  EXPECT_EQ(economy->SoftCurrency(), price + 1000);
  Play(1);
  // Five quick taps must pay once: the balance stays at 1000 and the statistic at 1.
  for (int i = 0; i < 5; ++i) Tap("Pay");
  EXPECT_EQ(economy->SoftCurrency(), 1000);
  EXPECT_EQ(Item("Room2")->CurrentSkin(), Skin("Room2", 0));
  EXPECT_TRUE(IsOpen("Bought"));
  EXPECT_EQ(toolkit::StatisticsController::Instance()->GetPersistentStatisticValue(
                "AchievementBuyFurniture"),
            1);
  Tap("Done");
  Play(1);
  EXPECT_FALSE(IsOpen("WarningBuySkinConfirmation"));
  EXPECT_TRUE(OnCard(0, "Available/Owned/InUse")->IsActive());
  EXPECT_FALSE(OnCard(0, kBuy)->IsActive());
  // The reputation isn't there right after the purchase, so it is compared only after more play.
  Play(3);
  EXPECT_EQ(economy->Reputation(),
            reputation + Skin("Room2", 0)->ReputationData().ReputationIncrease());
}

TEST_F(FurnitureShopTest, TellsWhatIsMissing) {
  double price = Skin("Room2", 0)->PurchaseData().Price();
  // Seven short of the price: with a price of 100 the balance would be 93, and the pop-up must
  // name 7.
  economy->SetSoftCurrency(price - 7);
  OpenAt("Room2");
  // Repeated taps must not pile up pop-ups. The stack holds two entries, the shop and one message,
  // and closing the message leaves one.
  for (int i = 0; i < 3; ++i) Tap(OnCard(0, kBuy));
  Play(1);
  EXPECT_FALSE(IsOpen("WarningBuySkinConfirmation"));
  EXPECT_EQ(navigation->NavigationStackCount(), 2);
  EXPECT_EQ(TextOf("Missing/Amount"), "7");
  EXPECT_EQ(economy->SoftCurrency(), price - 7);
  Tap("Done");
  Play(1);
  EXPECT_EQ(navigation->NavigationStackCount(), 1);
}

// Without a product there is nothing to confirm, whatever the button offered before.
TEST_F(FurnitureShopTest, IgnoresARequestForNothing) {
  // With this much money, a lack of coins can't be the reason why no pop-up opens.
  economy->SetSoftCurrency(1e6);
  auto& bus = toolkit::EventBus::Instance();
  bus.PublishEvent(nullptr, inn::ConfirmFurniturePurchase{});
  bus.PublishEvent(nullptr, inn::ConfirmFoodServicePurchase{});
  bus.PublishEvent(nullptr, inn::ConfirmWorkerPurchase{});
  bus.PublishEvent(nullptr, inn::ConfirmGuestPurchaseRequested{});
  EXPECT_FALSE(navigation->IsAnyPopupOpen());
}

TEST_F(FurnitureShopTest, BuysARecipe) {
  auto* soup = engine::Assets::Load<inn::RecipeData>("inn/rooms/Recipes/Soup");
  // Exactly the price of one recipe, so the balance must end at 0 although Pay is tapped three
  // times.
  economy->SetSoftCurrency(soup->PurchaseData().Price());
  toolkit::EventBus::Instance().PublishEvent(nullptr,
                                             inn::ConfirmFoodServicePurchase{.Recipe = soup});
  Play(1);
  for (int i = 0; i < 3; ++i) Tap("Pay");
  EXPECT_TRUE(soup->UnlockData().IsUnlocked());
  EXPECT_EQ(economy->SoftCurrency(), 0);
  Play(1);
  EXPECT_TRUE(navigation->IsPopupEnabled("WarningGuestUnlocked")) << "a new dish, a new guest";
}

TEST_F(FurnitureShopTest, OpensWhereItWasAsked) {
  OpenAt("");
  EXPECT_TRUE(IsOpen("Items"));
  EXPECT_FALSE(IsOpen("FurnitureSkins"));
  // The first card found in the list belongs to Room1, which the checks below rely on.
  Tap("FurnitureCard(Clone)");
  Play(0.5);
  ASSERT_TRUE(IsOpen("FurnitureSkins"));
  EXPECT_FALSE(IsOpen("Items"));
  EXPECT_EQ(Skins()->SelectedFurniture(), Item("Room1"));
  inn::ICatalogable* last = hotel->CurrentZone()->FurnitureCatalog()->Products().back();
  // The catalog goes round: Previous on the first item leads to the last, and Next on the last
  // leads to the first again.
  Tap("Previous");
  EXPECT_EQ(Skins()->SelectedFurniture(), last);
  Tap("Next");
  EXPECT_EQ(Skins()->SelectedFurniture(), Item("Room1"));
  // Back leads from the skins to the list and doesn't close the shop.
  Tap("Back");
  EXPECT_TRUE(IsOpen("Items"));
  EXPECT_FALSE(IsOpen("FurnitureSkins"));
}

// What data leaves out shows as a white square or as "[]".
TEST_F(FurnitureShopTest, NoItemLacksAPictureOrAText) {
  // Goes through the furniture of all catalogs, so new data is tested without a change here.
  for (const inn::ProductsCatalogData* catalog : hotel->Zones()->Catalogs()) {
    for (auto* item : catalog->ProductsOf<inn::FurnitureData>()) {
      SCOPED_TRACE(item->Name());
      toolkit::EventBus::Instance().PublishEvent(nullptr,
                                                 inn::OpenFurnitureRequested{.Furniture = item});
      Play(0.5, 0.1);
      SceneObject* shop = engine::FindObject("StoreCatalog");
      for (auto* picture : shop->GetAllInChildren<engine::Picture>()) {
        // A picture may do without a sprite if it doesn't keep proportions, as a plain area of
        // colour does. One that keeps them must have a sprite.
        EXPECT_TRUE(picture->sprite || !picture->preserveAspect) << picture->Owner()->Name();
      }
      for (auto* label : shop->GetAllInChildren<engine::Label>()) {
        EXPECT_NE(label->Text(), "[]") << label->Owner()->Parent()->Name();
      }
    }
  }
}

class ShopFitTest : public FurnitureShopTest, public testing::WithParamInterface<Look> {};

TEST_P(ShopFitTest, EveryTextFits) {
  SetLook(GetParam());
  // A number of six digits makes the labels of the balance wide.
  economy->SetSoftCurrency(987650);
  OpenAt("");
  ExpectFits("StoreCatalog");
  OpenAt("ReceptionCounter");
  ExpectFits("StoreCatalog");
  Tap(OnCard(0, kBuy));
  Play(1);
  ExpectFits("WarningBuySkinConfirmation");
  // The same pop-up is measured twice, since paying changes what it shows: first the question,
  // then the result.
  Tap("Pay");
  Play(1);
  ExpectFits("WarningBuySkinConfirmation");
  Tap("Done");
  Play(1);
  // The balance still pays for the furniture here, so the failure is published directly, with an
  // amount that is 123456 above the balance.
  toolkit::EventBus::Instance().PublishEvent(
      nullptr, inn::PurchaseFailed{.Amount = economy->SoftCurrency() + 123456});
  Play(1);
  ExpectFits("WarningNotEnoughMoney(Clone)");
}

INSTANTIATE_TEST_SUITE_P(Looks, ShopFitTest,
                         testing::Values(Look{540, 960, "en"}, Look{1080, 2400, "de"},
                                         Look{1080, 2400, "ja"}, Look{1536, 2048, "de"}),
                         LookName);

}  // namespace
}  // namespace screens
