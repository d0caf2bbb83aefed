/*
 * Tests the building blocks of the shop: the grid, the tabs above it, the purchase button, the
 * sale of levels and the row of rewards. The grid and tab tests work on the live store screen,
 * which Open brings up, while the others set up one view alone and feed it directly. A chosen tab
 * decides which catalog the grid shows, and a purchase ends in a callback, so the tests compare
 * what the grid holds and count the calls.
 */
#include "ScreenGame.h"
#include "engine/ui/Picture.h"
#include "inn/catalog/ProductsCatalogData.h"
#include "inn/messages/GameplayMessages.h"
#include "screens/catalogs/CatalogSelection.h"
#include "screens/catalogs/CatalogTabController.h"
#include "screens/catalogs/CatalogTabHeader.h"
#include "screens/catalogs/CatalogTabNotifier.h"
#include "screens/catalogs/ProductsCatalogView.h"
#include "screens/catalogs/UpgradeableView.h"
#include "screens/purchase/ButtonPurchase.h"
#include "screens/purchase/PurchasableView.h"
#include "screens/rewards/RewardableView.h"

namespace screens {
namespace {

using inn::CurrencyType;
using inn::ProductsCatalogData;

class CatalogViewTest : public ScreenGame {
 protected:
  // Has to run before shop, grid or tabs are used, as they are null until then. It hides the
  // inherited Open.
  void Open() {
    Tap("Furniture");
    Play(1);
    shop = engine::FindObject("StoreCatalog");
    grid = shop->Find("Panel/Content/Items/Well/Scroll")->Get<ProductsCatalogView>();
    tabs = shop->Find("Panel/Content")->Get<CatalogTabController>();
  }
  static ProductsCatalogData* Furniture() {
    return engine::Assets::Load<ProductsCatalogData>("inn/rooms/Catalogs/Furniture");
  }

  SceneObject* shop = nullptr;
  ProductsCatalogView* grid = nullptr;
  CatalogTabController* tabs = nullptr;
};

TEST_F(CatalogViewTest, GridShowsExactlyTheLastCatalog) {
  Open();
  auto all = Furniture()->Products();
  ASSERT_EQ(grid->Items().size(), all.size());
  // Kept to see what becomes of an item the shorter catalog doesn't need: it still exists but has
  // let go of its product.
  ProductCatalogViewItem* last = grid->Items().back();

  // The grid follows the order of the list it is given, so all[2] comes first. Products outside
  // the list and indices outside 0 to 1 give null.
  grid->SetCatalog({all[2], all[0]});
  ASSERT_EQ(grid->Items().size(), 2u);
  EXPECT_EQ(grid->GetItemByIndex(0)->CurrentProduct(), all[2]);
  EXPECT_EQ(grid->GetItemByProduct(all[0]), grid->GetItemByIndex(1));
  EXPECT_EQ(grid->GetItemByProduct(all[1]), nullptr);
  EXPECT_EQ(grid->GetItemByIndex(2), nullptr);
  EXPECT_EQ(grid->GetItemByIndex(-1), nullptr);
  EXPECT_EQ(last->CurrentProduct(), nullptr);
  EXPECT_NE(grid->GetItemByIndex(0)->GetDependency<engine::Component>(), nullptr);
}

// A catalog that isn't for the interface has no tab; wrong indices open the first one.
TEST_F(CatalogViewTest, TabsFollowTheCatalogs) {
  struct Group : engine::DataAsset, inn::IProductCatalogGroup {
    std::vector<ProductsCatalogData*> catalogs;
    std::vector<ProductsCatalogData*> Catalogs() const override { return catalogs; }
  } group;
  Open();
  auto* food = engine::Assets::Load<ProductsCatalogData>("inn/rooms/Catalogs/Food");
  // The null in the middle gets no tab and leaves no gap, so food is third in the list but has tab
  // 1.
  group.catalogs = {Furniture(), nullptr, food};
  tabs->ExternalInitialization(&group);
  ASSERT_EQ(tabs->TabHeaders().size(), 2u);
  EXPECT_EQ(tabs->GetTabByProduct(food->Products()[1]), 1);
  EXPECT_EQ(tabs->GetTabByProduct(nullptr), -1);

  std::vector<int> selected;
  tabs->TabChanged.Add(nullptr, [&](int tab) { selected.push_back(tab); });
  // With two tabs, 5 and -1 are both out of range and open tab 0. The change is reported each
  // time, even when tab 0 is already open.
  for (int tab : {1, 5, -1}) tabs->SelectTab(tab);
  EXPECT_EQ(selected, (std::vector<int>{1, 0, 0}));
  EXPECT_EQ(grid->Items().size(), Furniture()->Products().size());

  // Used again, a header still answers a click once. The second zone does not exist yet.
  CatalogTabHeader* first = tabs->TabHeaders()[0];
  // Filled twice on purpose: if each filling added another click handler, a single click would be
  // reported more than once.
  tabs->AutoPopulateTabs();
  tabs->AutoPopulateTabs();
  selected.clear();
  for (CatalogTabHeader* header : tabs->TabHeaders()) {
    if (header->Index() == 0) header->OnTabClicked();
  }
  EXPECT_EQ(selected, std::vector<int>{0});
  EXPECT_TRUE(first->Owner()->IsActiveSelf());
  // The group lives on this function's stack, so the tabs are given null before it goes away.
  tabs->ExternalInitialization(nullptr);
}

TEST_F(CatalogViewTest, PurchaseButtonAsksOrTakes) {
  auto* object = Place("screens/PurchaseButton");
  auto* button = object->Get<ButtonPurchase>();
  int paid = 0, refused = 0;
  auto set = [&](CurrencyType type, ButtonPurchase::PurchaseMode mode) {
    button->SetButton(
        type, 10, mode, [&](CurrencyType) { ++paid; }, [&](CurrencyType) { ++refused; });
  };
  economy->SetHardCurrency(10);
  set(CurrencyType::HardCurrency, ButtonPurchase::PurchaseMode::Verify);
  // Verify checks that the player can pay and reports it but leaves the 10 gems; Confirm, below,
  // takes them itself.
  button->OnClick();
  EXPECT_EQ(paid, 1);
  EXPECT_EQ(economy->HardCurrency(), 10);
  EXPECT_EQ(object->Get<engine::Picture>()->sprite->Name(), "button");

  set(CurrencyType::HardCurrency, ButtonPurchase::PurchaseMode::Confirm);
  button->OnClick();
  EXPECT_EQ(economy->HardCurrency(), 0);
  EXPECT_EQ(object->Get<engine::Picture>()->sprite->Name(), "button@grey");
  // No gems are left, so this click is refused and the paid count stays at 2.
  button->OnClick();
  EXPECT_EQ(paid, 2);
  EXPECT_EQ(refused, 1);

  set(CurrencyType::Free, ButtonPurchase::PurchaseMode::Confirm);
  button->OnClick();
  EXPECT_EQ(paid, 3);
  // A condition that fails stops even a free purchase.
  button->SetCondition([] { return false; });
  button->OnClick();
  EXPECT_EQ(paid, 3);
}

TEST_F(CatalogViewTest, UpgradeSellsLevelsUntilTheLast) {
  auto* recipe = engine::Assets::Load<inn::RecipeData>("inn/rooms/Recipes/Seeds");
  auto* object = new SceneObject("Upgrade");
  auto* view = object->Add<PurchasableView>();
  economy->SetSoftCurrency(1e9);
  int sold = 0;
  // The view just announces a sale; raising the level is the listener's part. Without it CanBuy
  // would never turn false and the loop below would run to its limit of 100.
  view->Succeeded.Add(object->Get<PurchasableView>(), [&] {
    ++sold;
    recipe->UpgradeData().Upgrade();
  });
  EXPECT_FALSE(view->CanBuy());
  view->SetNextLevel(recipe);
  while (view->CanBuy() && sold < 100) view->OnSuccess(CurrencyType::SoftCurrency);
  // Levels count from 0, so the number of sales equals the level reached.
  EXPECT_EQ(sold, recipe->UpgradeData().CurrentLevel());
  EXPECT_FALSE(recipe->UpgradeData().HasNextLevel());
  view->SetPurchasable(nullptr);
  EXPECT_FALSE(view->CanBuy());
}

TEST_F(CatalogViewTest, RewardFillsTheSlotsThatThereAre) {
  auto* row = new SceneObject("Rewards");
  row->SetActive(false);
  auto* levelUp = engine::Assets::Load<SceneObject>("screens/LevelUp");
  auto* rewards = engine::Instantiate(
      levelUp->Find("LevelUpScreen/Panel/Content/Rewards")->Get<RewardableView>());
  // Collects the amounts of the slots that are switched on themselves, whatever the state of their
  // parents.
  auto shown = [&] {
    std::vector<std::string> texts;
    for (SceneObject* slot : rewards->Owner()->Children()) {
      if (slot->IsActiveSelf()) texts.push_back(slot->Find("Amount")->Get<engine::Label>()->Text());
    }
    return texts;
  };
  inn::RewardData reward;
  reward.Payouts() = {{CurrencyType::SoftCurrency, 1500}, {CurrencyType::HardCurrency, 3}};
  rewards->LoadRewardData(&reward);
  EXPECT_EQ(shown(), (std::vector<std::string>{"1500", "3"}));
  // Nine payouts meet four slots, and the rest are left out. 25000 is shortened to 25k, while 1500
  // above was written in full.
  reward.Payouts().assign(9, {CurrencyType::SoftCurrency, 25000});
  rewards->LoadRewardData(&reward);
  EXPECT_EQ(shown().size(), 4u);
  EXPECT_EQ(shown().back(), "25k");
  rewards->LoadRewardData(nullptr);
  EXPECT_TRUE(shown().empty());
}

}  // namespace
}  // namespace screens
