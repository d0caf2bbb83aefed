/*
 * Opens the food catalog on request, shows the sales figures of a recipe and warns when a menu
 * item is unlocked. The messenger and the listener meet only through the event bus: one publishes
 * a request, the other opens the pop-up and, if a recipe came with it, selects its tab and item.
 * FoodStatsView follows one recipe at a time and redraws on each of its upgrade events.
 */
#include "screens/food/FoodCatalog.h"

#include "inn/catalog/RecipeData.h"
#include "screens/PopUps.h"
#include "screens/catalogs/CatalogTabController.h"
#include "screens/catalogs/HamsterSkillStatView.h"
#include "screens/catalogs/ProductsCatalogView.h"
#include "toolkit/core/Extensions.h"

namespace screens {

using toolkit::EventBus;
using toolkit::Extensions::DisplayNumber;

ENGINE_TYPE(FoodCatalogListener) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_screen, _tabsController, _foodCatalog);
}

ENGINE_TYPE(OpenFoodCatalogMessenger) {
  type.Base<engine::Component>();
  ENGINE_METHODS(OpenFoodCatalogClicked);
}

ENGINE_TYPE(FoodStatsView) {
  type.Base<ItemPropertyDisplayer>();
  ENGINE_FIELDS(_salePriceStat, _numOfSalesStat);
}

ENGINE_TYPE(MenuItemUnlockedWarning) {
  type.Base<ProductWarning>();
}

void FoodCatalogListener::OnStart() {
  PopUps::MoveBeside(_screen, *this);
  EventBus::Instance().SubscribeListener(this, &FoodCatalogListener::OnOpenRequested);
}

void FoodCatalogListener::OnOpenRequested(toolkit::IEventPublisher*,
                                          const inn::OpenFoodCatalogRequested& request) {
  // Opening selects a tab of its own, so the recipe's comes after it.
  PopUps::Push("Food Catalog");
  // Without a recipe the catalog stays on the tab that it opened with.
  if (!request.Food) return;
  _tabsController->SelectTab(_tabsController->GetTabByProduct(request.Food));
  // Looked up after the tab is selected; a recipe with no item in the grid leaves just the tab
  // chosen.
  if (auto* item = _foodCatalog->GetItemByProduct(request.Food)) item->OnItemClicked();
}

void OpenFoodCatalogMessenger::OpenFoodCatalogClicked() {
  // Names no recipe, so only the catalog itself opens.
  EventBus::Instance().PublishEvent(this, inn::OpenFoodCatalogRequested{});
}

void FoodStatsView::SetUpgradeable(inn::IUpgradeable* recipe) {
  // The same recipe is already followed and drawn, so its subscriptions are kept.
  if (recipe == _currentUpgradeable.Get()) return;
  _ofRecipe.End();
  _currentUpgradeable = recipe;
  if (!recipe) return;
  inn::UpgradeData& upgrade = recipe->UpgradeData();
  // All three events share one handler, as level, progress and availability each affect the
  // figures.
  upgrade.UpgradeUnlocked.Add(While(_ofRecipe, this), &FoodStatsView::Refresh);
  upgrade.LevelUpdated.Add(While(_ofRecipe, this), &FoodStatsView::Refresh);
  upgrade.ProgressChanged.Add(While(_ofRecipe, this), &FoodStatsView::Refresh);
  Refresh(upgrade);
}

void FoodStatsView::Refresh(inn::UpgradeData& upgrade) {
  if (_numOfSalesStat) {
    _numOfSalesStat->SetStat("Num of sales", DisplayNumber(upgrade.CurrentProgress()), "");
  }
  // The number of sales is set above, so it shows even without a price stat.
  if (!_salePriceStat) return;
  _salePriceStat->SetStat("Sale price",
                          DisplayNumber(upgrade.GetCurrentLevelData().SkillData().Amount()), "");
  // HasNextLevel is tested first, so next level data is read only when there is some. The price
  // then shows the current amount along with the one after the upgrade.
  if (upgrade.HasNextLevel() && upgrade.HasUpgradeAvailable()) {
    _salePriceStat->SetUpgradeValues(
        DisplayNumber(upgrade.GetNextLevelData().SkillData().Amount()));
  }
}

void MenuItemUnlockedWarning::OnNews(toolkit::IEventPublisher*, const inn::MenuItemUnlocked& news) {
  Show(news.Recipe, "WarningFoodUnlocked");
}

}  // namespace screens
