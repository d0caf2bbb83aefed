#pragma once

#include "inn/messages/GameplayMessages.h"
#include "inn/messages/ViewMessages.h"
#include "screens/catalogs/ItemPropertyDisplayer.h"
#include "screens/popups/ProductWarning.h"

// The screen of recipes.
namespace screens {

class CatalogTabController;
class HamsterSkillStatView;
class ProductsCatalogView;

// Opens it, at a recipe if one was asked for. The screen stands in this object until the start.
class FoodCatalogListener final : public engine::Component {
 public:
  void OnStart() override;

 private:
  ENGINE_DESCRIBED(FoodCatalogListener);
  void OnOpenRequested(toolkit::IEventPublisher*, const inn::OpenFoodCatalogRequested& request);

  engine::Ref<engine::SceneObject> _screen;
  engine::Ref<CatalogTabController> _tabsController;
  engine::Ref<ProductsCatalogView> _foodCatalog;
};

// For the button of the home screen.
class OpenFoodCatalogMessenger final : public engine::Component, public toolkit::IEventPublisher {
 public:
  void OpenFoodCatalogClicked();
};

// How often a recipe was sold, and for how much.
class FoodStatsView final : public ItemPropertyDisplayer {
 public:
  void DisplayProperty(inn::ICatalogable* product) override {
    SetUpgradeable(dynamic_cast<inn::IUpgradeable*>(product));
  }
  void SetUpgradeable(inn::IUpgradeable* recipe);

 private:
  ENGINE_DESCRIBED(FoodStatsView);
  void Refresh(inn::UpgradeData& upgrade);

  engine::Ref<HamsterSkillStatView> _salePriceStat, _numOfSalesStat;
  engine::Ref<inn::IUpgradeable> _currentUpgradeable;
  engine::Listening _ofRecipe;
};

// A recipe came without being bought.
class MenuItemUnlockedWarning final : public WarningOf<inn::MenuItemUnlocked> {
 private:
  void OnNews(toolkit::IEventPublisher*, const inn::MenuItemUnlocked& news) override;
};

}  // namespace screens
