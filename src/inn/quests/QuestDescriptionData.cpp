/*
 * Tracks a quest's targets, progress and claims. Progress is not kept in the quest's record: it
 * comes from a persistent statistic or from a dynamic target, while the record holds just the
 * claimed flag and the level. LoadSaveData restores that record, and ClaimQuest pays the reward,
 * advances or closes the quest, and saves. Listeners follow through the quest's events.
 */
#include "inn/quests/QuestDescriptionData.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/core/Json.h"
#include "framework/save/SaveManager.h"
#include "inn/economy/EconomyManager.h"
#include "inn/economy/RewardsManager.h"
#include "inn/quests/QuestTargetData.h"
#include "online/TNAnalyticsAdapter.h"
#include "toolkit/records/PlayerSessionInfo.h"
#include "toolkit/records/StatisticsController.h"

namespace inn {

using framework::SaveManager;
using toolkit::StatisticsController;

ENGINE_TYPE(QuestSaveData) {
  ENGINE_FIELDS(IsClaimed, CurrentLevel);
}

ENGINE_TYPE(QuestDescriptionData) {
  type.Base<engine::DataAsset>();
  ENGINE_FIELDS(questDescription, isPersistent, statName, _useDynamicTarget, _dynamicTarget,
                _target, isIncremental, _incrementPerLevel, _hasLimit, _useDynamicLimit, _limit,
                _dynamicLimit, _nameData, _rewardableData);
}

namespace {
// Records are keyed by statName within this collection, so two quests with the same statName would
// share one record.
constexpr const char* kCollection = "QuestsAndAchievements";
}

void QuestDescriptionData::Initialize() {
  if (_dynamicTarget) _dynamicTarget->Initialize(this);
  if (_dynamicLimit) _dynamicLimit->Initialize();
  StatisticsController::Instance()->SubscribeToStatistic(statName, this,
                                                         &QuestDescriptionData::OnStatistic);
}

void QuestDescriptionData::LoadSaveData() {
  auto text = SaveManager::GetPersistentVariable<std::string>(kCollection, statName, "");
  // Cleared before parsing, so blank or damaged text leaves a fresh record instead of the previous
  // one.
  _saveData = {};
  if (text.find_first_not_of(" \t\r\n") != std::string::npos) {
    try {
      _saveData = engine::json::FromFields<QuestSaveData>(text).value_or(QuestSaveData());
    } catch (const engine::json::Error& e) {
      engine::Log::Error("The saved record of quest " + statName + " is damaged: " + e.what());
    }
    // A persistent quest that is no longer complete can be claimed again.
    if (isPersistent && !IsComplete()) _saveData.IsClaimed = false;
  }
  QuestLoaded.Invoke(this);
}

void QuestDescriptionData::Save() {
  SaveManager::SetPersistentVariable(kCollection, statName, engine::json::ToFields(_saveData));
}

void QuestDescriptionData::ResetProgress() {
  StatisticsController::Instance()->ResetPersistentStatistic(statName);
  _saveData = {};
  Save();
  QuestResetted.Invoke(this);
}

double QuestDescriptionData::Limit() const {
  // The largest double stands for no limit, so the comparisons and std::min need no special case.
  if (!_hasLimit) return std::numeric_limits<double>::max();
  return _useDynamicLimit && _dynamicLimit ? _dynamicLimit->GetTargetLimit() : _limit;
}

double QuestDescriptionData::GetLevelTarget(int level) const {
  double target = 0;
  if (isIncremental) {
    auto factor = static_cast<double>(_incrementPerLevel);
    // Targets are cumulative. With _target 10 and an increment of 0.5, the levels add 10, 15 and
    // 20, so level 2 needs 45. Level -1 skips the loop and gives 0.
    for (int i = 0; i <= level; ++i) target += _target + std::ceil(_target * factor * i);
  } else if (level < 0) {
    return 0;
  } else {
    target = _useDynamicTarget && _dynamicTarget ? _dynamicTarget->GetTarget() : _target;
  }
  return std::min(target, Limit());
}

double QuestDescriptionData::Progress() const {
  if (_useDynamicTarget && _dynamicTarget) return _dynamicTarget->GetProgress();
  return StatisticsController::Instance()->GetPersistentStatisticValue(statName);
}

double QuestDescriptionData::ProgressNormilized() const {
  // Measures within the current level only: if the previous target is 10, the current one 25 and
  // the progress 16, the result is 6 / 15 = 0.4. At level 0 the start is 0.
  double before = GetLevelTarget(_saveData.CurrentLevel - 1);
  return (Progress() - before) / (Target() - before);
}

void QuestDescriptionData::Add() {
  // Only the statistic changes here; Progress reads it back from there.
  StatisticsController::Instance()->ReportPersistentStatistic(statName, 1);
}

void QuestDescriptionData::ClaimQuest(float x, float y) {
  RewardsManager::Instance()->ClaimReward(_rewardableData.RewardData(), {x, y});
  if (isIncremental) {
    // An incremental quest closes once its completed target has reached the limit. With targets
    // 10, 25 and 45 and a limit of 40, claiming level 1 moves on to level 2, whose target is cut
    // to 40, and claiming that one closes the quest.
    if (IsComplete() && Target() >= Limit()) {
      _saveData.IsClaimed = true;
    } else {
      ++_saveData.CurrentLevel;
    }
    QuestClaimed.Invoke(this);
    // Lets listeners read the record again, since it now describes the next level or a closed
    // quest.
    QuestLoaded.Invoke(this);
  } else {
    _saveData.IsClaimed = true;
    QuestClaimed.Invoke(this);
  }
  online::TNAnalyticsAdapter::SendEvent(
      "QuestClaimed",
      {{"QuestName", statName},
       {"QuestLevel", _saveData.CurrentLevel},
       {"PlayerLevel", EconomyManager::Instance()->Progression().CurrentLevel() + 1},
       {"UserDay", toolkit::PlayerSessionInfo::CurrentDay()},
       {"UserSession", toolkit::PlayerSessionInfo::CurrentSession()}});
  Save();
}

}  // namespace inn
