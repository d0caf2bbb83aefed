/*
 * Keeps an item's level and its progress towards the next one. Targets come from `_progression`,
 * prices and skills from `_progressionData`; both are indexed by level but may differ in length,
 * so the lookups are clamped. Reaching a target only announces the upgrade, and `Upgrade` then
 * moves the level.
 */
#include "inn/records/UpgradeData.h"

#include <algorithm>

#include "engine/platform/Log.h"

namespace inn {

ENGINE_TYPE(UpgradeProgressionData) {
  ENGINE_FIELDS(_purchaseData, _skillData);
}

ENGINE_TYPE(UpgradeData) {
  ENGINE_FIELDS(_progression, _progressionData);
}

void UpgradeData::SetCurrentProgress(double progress) {
  if (progress == _currentProgress) return;
  _currentProgress = progress;
  ProgressChanged.Invoke(*this);
  // The empty test must come first, as there is no target to read without it. With targets 0, 10
  // and 30 at level 0, progress 10 passes, and so does a later change to 12, which raises
  // `UpgradeUnlocked` again.
  if (_progression.empty() || _currentProgress < GetNextLevelTarget()) return;
  if (HasNextLevel()) GetNextLevelData().IsNew = true;
  UpgradeUnlocked.Invoke(*this);
}

void UpgradeData::SetCurrentLevel(int level) {
  _currentLevel = level;
  LevelUpdated.Invoke(*this);
}

void UpgradeData::Upgrade() {
  SetCurrentLevel(_currentLevel + 1);
  if (!HasNextLevel()) Maxed.Invoke(*this);
}

bool UpgradeData::HasUpgradeAvailable() const {
  return !_progression.empty() && _currentProgress >= GetNextLevelTarget() && HasNextLevel();
}

// With three targets, asking for level 3 gives the one at index 2. An empty list leaves index -1,
// on which `at` throws.
float UpgradeData::TargetUpTo(int level) const {
  return GetLevelTarget(std::min(level, static_cast<int>(_progression.size()) - 1));
}

UpgradeProgressionData& UpgradeData::GetCurrentLevelData() {
  if (_progressionData.empty()) _progressionData.emplace_back();
  size_t last = _progressionData.size() - 1;
  return _progressionData[std::min(static_cast<size_t>(_currentLevel), last)];
}

UpgradeProgressionData& UpgradeData::GetNextLevelData() {
  size_t next = static_cast<size_t>(_currentLevel) + 1;
  if (next < _progressionData.size()) return _progressionData[next];
  engine::Log::Error("Please add progression data. ");
  if (_progressionData.empty()) _progressionData.emplace_back();
  return _progressionData.back();
}

}  // namespace inn
