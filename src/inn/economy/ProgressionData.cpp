/*
 * Turns progress into levels along a list of targets. Initialize sets both silently, while
 * SetCurrentProgress climbs level by level and raises events; it never lowers a level when
 * progress falls.
 */
#include "inn/economy/ProgressionData.h"

#include <algorithm>

#include "engine/platform/Rounding.h"

namespace inn {

ENGINE_TYPE(ProgressionData) {
  ENGINE_FIELDS(_progression, _autoUpgrade);
}

void ProgressionData::SetCurrentProgress(double progress) {
  if (progress == _currentProgress) return;
  _currentProgress = progress;
  auto isReached = [this] { return HasNextLevel() && _currentProgress >= GetNextLevelTarget(); };
  // With 300 points and next targets of 100 and 250, one call raises two levels and announces the
  // progress before each. Without automatic upgrades it only reports that one is possible.
  do {
    ProgressChanged.Invoke(*this);
    if (!isReached()) return;
    if (!_autoUpgrade) {
      UpgradeUnlocked.Invoke(*this);
      return;
    }
    Upgrade();
  } while (isReached());
}

void ProgressionData::SetCurrentLevel(int level) {
  _currentLevel = level;
  LevelUpdated.Invoke(*this);
}

void ProgressionData::Upgrade() {
  SetCurrentLevel(_currentLevel + 1);
  if (!HasNextLevel()) Maxed.Invoke(*this);
}

double ProgressionData::TargetUpTo(int level) const {
  int last = static_cast<int>(_progression.size()) - 1;
  return engine::RoundHalfEven(static_cast<double>(GetLevelTarget(std::min(level, last))));
}

void ProgressionData::Initialize(double progress) {
  _currentProgress = progress;
  _currentLevel = GetLevelByProgress(static_cast<float>(progress));
}

int ProgressionData::GetLevelByProgress(float progress) const {
  int last = static_cast<int>(_progression.size()) - 1;
  for (int i = 0; i < last; ++i) {
    // A target belongs to the level it opens: with targets 0, 100 and 250, progress 100 gives
    // level 1 and 250 gives level 2.
    if (GetLevelTarget(i) <= progress && progress < GetLevelTarget(i + 1)) return i;
  }
  return std::max(last, 0);
}

}  // namespace inn
