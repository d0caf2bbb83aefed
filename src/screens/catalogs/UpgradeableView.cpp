/*
 * Shows the level, skill, stats and progress of an upgradeable product, and upgrades it once its
 * purchase succeeds. SetUpgradeable moves the subscriptions to the new product and draws it; from
 * then on the data's own events lead back to Refresh. Refresh draws the current level first, then
 * either ends at the maximum level or goes on to the next level's target, progress and upgrade
 * values.
 */
#include "screens/catalogs/UpgradeableView.h"

#include <algorithm>

#include "engine/core/SceneObject.h"
#include "engine/motion/Tween.h"
#include "engine/platform/TextForm.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "framework/texts/Localization.h"
#include "screens/catalogs/HamsterSkillStatView.h"
#include "screens/purchase/PurchasableView.h"

namespace screens {

ENGINE_TYPE(UpgradeableView) {
  type.Base<ItemPropertyDisplayer>();
  ENGINE_FIELDS(UpgradeUnlocked, LevelChanged, Maxed, NotMaxed, _showLevelLabel, _txtCurrentLevel,
                _txtSkillDescription, _txtCurrentProgress, _upgradeInstructions,
                _txtUpgradeInstructions, _progressBar, _purchasable, _showUpgradeValues, _stats);
}

namespace {

using framework::Localization;

constexpr float kProgressSeconds = 0.2f;

void SetText(engine::Label* label, const std::string& text) {
  if (label) label->SetText(text);
}

}  // namespace

void UpgradeableView::OnStart() {
  if (_purchasable) _purchasable->Succeeded.Add(this, &UpgradeableView::OnPurchaseSucceeded);
}

// Only changes the data. The redraw comes from the events that SetUpgradeable subscribed to, not
// from here.
void UpgradeableView::OnPurchaseSucceeded() {
  if (_currentUpgradeable) _currentUpgradeable->UpgradeData().Upgrade();
}

void UpgradeableView::SetUpgradeable(inn::IUpgradeable* upgradeable) {
  _ofUpgradeable.End();
  _currentUpgradeable = upgradeable;
  if (!upgradeable) {
    // Takes the former product off the purchase button, so it cannot be bought from a view that no
    // longer shows it.
    if (_purchasable) _purchasable->SetPurchasable(nullptr);
    return;
  }
  inn::UpgradeData& upgrade = upgradeable->UpgradeData();
  upgrade.UpgradeUnlocked.Add(While(_ofUpgradeable, this), &UpgradeableView::OnUpgradeUnlocked);
  upgrade.LevelUpdated.Add(While(_ofUpgradeable, this), &UpgradeableView::OnLevelUpdated);
  upgrade.ProgressChanged.Add(While(_ofUpgradeable, this), &UpgradeableView::Refresh);
  Refresh(upgrade);
}

void UpgradeableView::OnUpgradeUnlocked(inn::UpgradeData& upgrade) {
  UpgradeUnlocked.Invoke();
  Refresh(upgrade);
}

void UpgradeableView::OnLevelUpdated(inn::UpgradeData& upgrade) {
  LevelChanged.Invoke();
  Refresh(upgrade);
}

void UpgradeableView::Refresh(inn::UpgradeData& upgrade) {
  const inn::SkillData& skill = upgrade.GetCurrentLevelData().SkillData();
  // The level counts from zero, so level 0 reads as 1.
  SetText(_txtCurrentLevel, (_showLevelLabel ? Localization::Get("InfoTxtLvl") : "") +
                                engine::ToText(upgrade.CurrentLevel() + 1));
  SetText(_txtSkillDescription, skill.SkillDescription());
  if (_txtUpgradeInstructions) {
    _txtUpgradeInstructions->SetText(
        Localization::GetFormat(_upgradeInstructions, upgrade.GetNextLevelTarget()));
  }
  ShowStats(skill);
  // A slide still running would go on moving the bar after the value set below, or compete with
  // the new slide.
  if (_progressBar) engine::Tween::KillAll(_progressBar.Get());
  // Leaves before anything asks for next level data, which a product at its last level does not
  // have.
  if (!upgrade.HasNextLevel()) {
    SetText(_txtCurrentProgress, Localization::Get("MaxLevel"));
    if (_progressBar) _progressBar->SetValue(1);
    LevelChanged.Invoke();
    Maxed.Invoke();
    return;
  }

  inn::UpgradeProgressionData& next = upgrade.GetNextLevelData();
  if (_purchasable) _purchasable->SetNextLevel(_currentUpgradeable);
  float from = upgrade.GetCurrentLevelTarget(), to = upgrade.GetNextLevelTarget();
  SetText(_txtCurrentProgress,
          engine::PlainNumber(upgrade.CurrentProgress()) + "/" + engine::PlainNumber(to));
  if (_progressBar) {
    // The bar covers only the stretch between two targets: from 10 to 30 with progress 15 gives 5
    // / 20, a quarter full. A stretch of zero or less counts as full, which also avoids dividing
    // by zero.
    float way = to - from;
    float progress = static_cast<float>(upgrade.CurrentProgress()) - from;
    engine::Tween::Slide(_progressBar, way > 0 ? progress / way : 1, kProgressSeconds);
  }
  if (upgrade.HasUpgradeAvailable()) {
    // The player is now seeing the available upgrade, so it stops counting as new.
    next.IsNew = false;
    // Follows ShowStats, which has already put the current values into the same stat views.
    if (_showUpgradeValues) ShowUpgrades(next.SkillData());
    UpgradeUnlocked.Invoke();
  } else {
    LevelChanged.Invoke();
  }
  NotMaxed.Invoke();
}

void UpgradeableView::ShowStats(const inn::SkillData& skill) {
  auto properties = skill.GetPropertiesAsText();
  // Goes through all the views and not just the filled ones, so rows left over from a product with
  // more properties are hidden: four views and two properties switch off the last two.
  for (size_t i = 0; i < _stats.size(); ++i) {
    if (!_stats[i]) continue;
    bool isShown = i < properties.size();
    if (isShown) _stats[i]->SetStat(properties[i].first, properties[i].second, "");
    _stats[i]->Owner()->SetActive(isShown);
  }
}

void UpgradeableView::ShowUpgrades(const inn::SkillData& next) {
  auto properties = next.GetPropertiesAsText();
  // Pairs by position, so the next level's properties need the same order as the current level's.
  for (size_t i = 0; i < std::min(_stats.size(), properties.size()); ++i) {
    if (_stats[i]) _stats[i]->SetUpgradeValues(properties[i].second);
  }
}

}  // namespace screens
