#include "inn/catalog/CharacterData.h"

#include <cmath>

#include "engine/app/Platform.h"
#include "engine/core/Random.h"
#include "inn/records/SavedRecord.h"

namespace inn {

using engine::DateTime;

ENGINE_ENUM(SkillProgress::SkillStatus, None, Executing, Cooling);

ENGINE_TYPE(SkillProgress) {
  type.Field("LastTimeSkillStarted", &SkillProgress::LastTimeSkillStarted);
  type.Field("LastTimeSkillFinished", &SkillProgress::LastTimeSkillFinished);
  type.Field("CurrentStatus", &SkillProgress::CurrentStatus);
}

ENGINE_TYPE(CharacterSaveData) {
  type.Field("CurrentLevel", &CharacterSaveData::CurrentLevel);
  type.Field("CurrentProgress", &CharacterSaveData::CurrentProgress);
  type.Field("IsInUse", &CharacterSaveData::IsInUse);
  type.Field("SkillProgress", &CharacterSaveData::SkillProgress);
}

ENGINE_TYPE(CharacterData) {
  type.Base<GameProduct>();
  type.Field("_collection", &CharacterData::_collection);
  type.Field("_showAlwaysSkillScreen", &CharacterData::_showAlwaysSkillScreen);
  type.Field("_happySprite", &CharacterData::_happySprite);
  type.Field("_skillExecutor", &CharacterData::_skillExecutor);
  type.Field("_upgradeData", &CharacterData::_upgradeData);
  type.Field("_unlockData", &CharacterData::_unlockData);
  type.Field("_useData", &CharacterData::_useData);
  type.Loaded<&CharacterData::Complete>();
}

ENGINE_TYPE(CharacterDrawableData) {
  type.Base<engine::DataAsset>();
  type.Field("_idle", &CharacterDrawableData::_idle);
  type.Field("_happy", &CharacterDrawableData::_happy);
  type.Field("_greeting", &CharacterDrawableData::_greeting);
  type.Field("_sleeping", &CharacterDrawableData::_sleeping);
  type.Field("_running1", &CharacterDrawableData::_running1);
  type.Field("_running2", &CharacterDrawableData::_running2);
  type.Field("_eating", &CharacterDrawableData::_eating);
}

namespace {

DateTime UtcNow() {
  return engine::Platform::Current().clock->UtcNow();
}

}  // namespace

SkillProgress SkillProgress::Fresh() {
  int64_t now = UtcNow().Ticks();
  return {.LastTimeSkillStarted = now, .LastTimeSkillFinished = now};
}

void CharacterData::Initialize() {
  if (auto saved = ReadSavedRecord<CharacterSaveData>(_unlockData)) {
    _saveData = *saved;
    _useData.SetUsing(saved->IsInUse, true);
    _upgradeData.SetCurrentLevel(saved->CurrentLevel);
    _upgradeData.SetCurrentProgress(saved->CurrentProgress);
    if (_useData.IsInUse()) LoadSkillStatus();
  } else {
    _saveData = {.SkillProgress = SkillProgress::Fresh()};
  }
  _useData.UseStateChanged.Add(this, &CharacterData::OnUseChanged);
  _upgradeData.LevelUpdated.Add(this, &CharacterData::OnUpgradeChanged);
  _upgradeData.ProgressChanged.Add(this, &CharacterData::OnUpgradeChanged);
  _unlockData.SetOwner(this);
  _unlockData.UnlockStateChanged.Add(this, &CharacterData::OnUnlocked);
  _isInitialized = true;
}

void CharacterData::SaveState() {
  if (_isInitialized) WriteSavedRecord(_unlockData, _saveData);
}

void CharacterData::OnUseChanged(inn::UseData& use) {
  _saveData.IsInUse = use.IsInUse();
  UseStateChanged.Invoke(this);
  SaveState();
}

void CharacterData::OnUpgradeChanged(inn::UpgradeData& upgrade) {
  _saveData.CurrentLevel = upgrade.CurrentLevel();
  _saveData.CurrentProgress = upgrade.CurrentProgress();
  SaveState();
}

void CharacterData::SetUsing(bool isUsing, bool shouldNotify) {
  _useData.SetUsing(isUsing, shouldNotify);
}

DateTime CharacterData::LastTimeSkillStarted() const {
  return DateTime(_saveData.SkillProgress.LastTimeSkillStarted);
}

void CharacterData::SetLastTimeSkillStarted(DateTime date) {
  _saveData.SkillProgress.LastTimeSkillStarted = date.Ticks();
  SaveState();
}

DateTime CharacterData::LastTimeSkillFinished() const {
  return DateTime(_saveData.SkillProgress.LastTimeSkillFinished);
}

void CharacterData::SetLastTimeSkillFinished(DateTime date) {
  _saveData.SkillProgress.LastTimeSkillFinished = date.Ticks();
  SaveState();
}

void CharacterData::SetSkillStatus(SkillStatus status) {
  _saveData.SkillProgress.CurrentStatus = status;
  SkillStatusChanged.Invoke(this);
  SaveState();
}

float CharacterData::SkillCooldownRemaining() {
  const SkillData& skill = _upgradeData.GetCurrentLevelData().SkillData();
  double passed = (UtcNow() - LastTimeSkillFinished()).TotalSeconds();
  return static_cast<float>(passed / static_cast<double>(skill.CoolDown()));
}

float CharacterData::SkillExecutionRemainig() {
  const SkillData& skill = _upgradeData.GetCurrentLevelData().SkillData();
  double passed = (UtcNow() - LastTimeSkillStarted()).TotalSeconds();
  return static_cast<float>(passed / static_cast<double>(skill.Duration()));
}

// The skill kept cycling while the game was closed. It always resumes in its cooldown.
void CharacterData::LoadSkillStatus() {
  const SkillData& skill = _upgradeData.GetCurrentLevelData().SkillData();
  double duration = static_cast<double>(skill.Duration());
  double coolDown = static_cast<double>(skill.CoolDown());
  double cycle = duration + coolDown;
  if (cycle <= 0) return;
  double cycles = (UtcNow() - LastTimeSkillFinished()).TotalSeconds() / cycle;
  double place = cycles - std::floor(cycles);
  double coolingShare = coolDown / cycle;
  double back = place < coolingShare
                    ? place / coolingShare * coolDown
                    : static_cast<double>(engine::Random::Range(0.1f, 0.7f)) * coolDown;
  SetLastTimeSkillFinished(UtcNow().AddSeconds(-back));
  SetSkillStatus(SkillStatus::Cooling);
}

void CharacterData::TestIncreaseProgress() {
  _upgradeData.SetCurrentProgress(_upgradeData.CurrentProgress() + 1);
}

}  // namespace inn
