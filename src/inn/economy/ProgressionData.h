#pragma once

#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Type.h"

namespace inn {

// The inn's level: the highest threshold that its reputation has reached. Nothing of it is stored.
class ProgressionData {
 public:
  engine::Event<ProgressionData&> ProgressChanged;
  engine::Event<ProgressionData&> UpgradeUnlocked;
  engine::Event<ProgressionData&> LevelUpdated;
  engine::Event<ProgressionData&> Maxed;

  double CurrentProgress() const { return _currentProgress; }
  // Levels rise one by one, each with its events. They never fall.
  void SetCurrentProgress(double progress);
  int CurrentLevel() const { return _currentLevel; }
  void SetCurrentLevel(int level);
  void Upgrade();

  bool HasNextLevel() const { return _currentLevel < static_cast<int>(_progression.size()) - 1; }
  double GetNextLevelTarget() const { return TargetUpTo(_currentLevel + 1); }
  double GetCurrentLevelTarget() const { return TargetUpTo(_currentLevel); }
  float GetLevelTarget(int level) const { return _progression.at(static_cast<size_t>(level)); }

  // Sets progress and level without a word.
  void Initialize(double progress);
  int GetLevelByProgress(float progress) const;

 private:
  ENGINE_DESCRIBED(ProgressionData);
  double TargetUpTo(int level) const;

  std::vector<float> _progression;
  bool _autoUpgrade = false;
  double _currentProgress = 0;
  int _currentLevel = 0;
};

}  // namespace inn
