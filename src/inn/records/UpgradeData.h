#pragma once

#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Type.h"
#include "inn/records/PurchaseData.h"
#include "inn/records/SkillData.h"

namespace inn {

// One level of an item: its price and what it gives.
class UpgradeProgressionData {
 public:
  const inn::PurchaseData& PurchaseData() const { return _purchaseData; }
  void SetPurchaseData(const inn::PurchaseData& price) { _purchaseData = price; }
  const inn::SkillData& SkillData() const { return _skillData; }

  // The level can be had and the player has not seen that yet.
  bool IsNew = false;

 private:
  ENGINE_DESCRIBED(UpgradeProgressionData);
  inn::PurchaseData _purchaseData;
  inn::SkillData _skillData;
};

// An item's level and its progress towards the next. Progress alone never raises the level: the
// owner or the player's purchase calls `Upgrade`.
class UpgradeData {
 public:
  engine::Event<UpgradeData&> LevelUpdated;
  engine::Event<UpgradeData&> ProgressChanged;
  engine::Event<UpgradeData&> UpgradeUnlocked;
  engine::Event<UpgradeData&> Maxed;

  std::vector<UpgradeProgressionData>& ProgressionData() { return _progressionData; }
  double CurrentProgress() const { return _currentProgress; }
  void SetCurrentProgress(double progress);
  int CurrentLevel() const { return _currentLevel; }
  // Raises `LevelUpdated` even when the level stays.
  void SetCurrentLevel(int level);
  void Upgrade();

  float GetLevelTarget(int level) const { return _progression.at(static_cast<size_t>(level)); }
  float GetCurrentLevelTarget() const { return TargetUpTo(_currentLevel); }
  float GetNextLevelTarget() const { return TargetUpTo(_currentLevel + 1); }
  bool HasNextLevel() const { return _currentLevel < static_cast<int>(_progression.size()) - 1; }
  bool HasUpgradeAvailable() const;
  int LevelsCount() const { return static_cast<int>(_progression.size()); }

  // The last level's data when there is none for the level asked.
  UpgradeProgressionData& GetCurrentLevelData();
  UpgradeProgressionData& GetNextLevelData();

 private:
  ENGINE_DESCRIBED(UpgradeData);
  float TargetUpTo(int level) const;

  std::vector<float> _progression;  // the progress that each level asks for
  std::vector<UpgradeProgressionData> _progressionData;
  double _currentProgress = 0;
  int _currentLevel = 0;
};

}  // namespace inn
