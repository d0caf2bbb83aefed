/*
 * Declares the displayer for a product's upgrades, tied to one upgradeable at a time. The labels,
 * bar, purchase button and stats are optional: each is skipped when not set.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/core/BoundEvent.h"
#include "screens/catalogs/ItemPropertyDisplayer.h"

namespace engine {
class Label;
class Slider;
}  // namespace engine

namespace screens {

class HamsterSkillStatView;
class PurchasableView;

// A product's level, its way to the next one, what its skill is worth, and the button that buys the
// next level.
class UpgradeableView : public ItemPropertyDisplayer {
 public:
  // Maxed and NotMaxed tell on each refresh whether a next level exists. UpgradeUnlocked is also
  // raised by a refresh that finds an upgrade available.
  engine::BoundEvent<> UpgradeUnlocked, LevelChanged, Maxed, NotMaxed;

  void DisplayProperty(inn::ICatalogable* product) override {
    SetUpgradeable(dynamic_cast<inn::IUpgradeable*>(product));
  }
  void SetUpgradeable(inn::IUpgradeable* upgradeable);

  // Subscribes to the purchase button once; the handler upgrades whichever product is current by
  // then.
  void OnStart() override;

 private:
  ENGINE_DESCRIBED(UpgradeableView);
  void OnUpgradeUnlocked(inn::UpgradeData& upgrade);
  void OnLevelUpdated(inn::UpgradeData& upgrade);
  void Refresh(inn::UpgradeData& upgrade);
  void ShowStats(const inn::SkillData& skill);
  void ShowUpgrades(const inn::SkillData& next);
  void OnPurchaseSucceeded();

  bool _showLevelLabel = true;
  engine::Ref<engine::Label> _txtCurrentLevel, _txtSkillDescription, _txtCurrentProgress;
  // Handed to the localization with the next level's target as its argument.
  std::string _upgradeInstructions;
  engine::Ref<engine::Label> _txtUpgradeInstructions;
  engine::Ref<engine::Slider> _progressBar;
  engine::Ref<PurchasableView> _purchasable;
  bool _showUpgradeValues = true;
  // Filled in order from the skill's properties; spare ones are hidden.
  std::vector<engine::Ref<HamsterSkillStatView>> _stats;
  engine::Ref<inn::IUpgradeable> _currentUpgradeable;
  engine::Listening _ofUpgradeable;
};

}  // namespace screens
