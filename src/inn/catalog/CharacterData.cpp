/*
 * Keeps a character's level, progress, use and skill times together in one saved record.
 * Initialize copies that record into the live upgrade and use data and subscribes to them
 * afterwards; from then on their changes come back through the listeners, are copied into
 * _saveData and written out. The skill times and status live only in _saveData, so their setters
 * write there directly. SaveState does nothing until Initialize has finished, which lets the
 * restoring code use the same setters.
 */
#include "inn/catalog/CharacterData.h"

#include <cmath>

#include "engine/app/Platform.h"
#include "engine/core/Random.h"
#include "inn/records/SavedRecord.h"

namespace inn {

using engine::DateTime;

ENGINE_ENUM(SkillProgress::SkillStatus, None, Executing, Cooling);

ENGINE_TYPE(SkillProgress) {
  ENGINE_FIELDS(LastTimeSkillStarted, LastTimeSkillFinished, CurrentStatus);
}

ENGINE_TYPE(CharacterSaveData) {
  ENGINE_FIELDS(CurrentLevel, CurrentProgress, IsInUse, SkillProgress);
}

ENGINE_TYPE(CharacterData) {
  type.Base<GameProduct>();
  ENGINE_FIELDS(_collection, _showAlwaysSkillScreen, _happySprite, _skillExecutor, _upgradeData,
                _unlockData, _useData);
  type.Loaded<&CharacterData::Complete>();
}

ENGINE_TYPE(CharacterDrawableData) {
  type.Base<engine::DataAsset>();
  ENGINE_FIELDS(_idle, _happy, _greeting, _sleeping, _running1, _running2, _eating);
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

// This object's listeners are added after the values are restored, so restoring one field can't
// overwrite the others in _saveData with values not yet restored.
void CharacterData::Initialize() {
  if (auto saved = ReadSavedRecord<CharacterSaveData>(_unlockData)) {
    _saveData = *saved;
    _useData.SetUsing(saved->IsInUse, true);
    _upgradeData.SetCurrentLevel(saved->CurrentLevel);
    _upgradeData.SetCurrentProgress(saved->CurrentProgress);
    // Needs the level set above, because the skill's duration and cooldown come from the current
    // level's data.
    if (_useData.IsInUse()) LoadSkillStatus();
  } else {
    // Without a record both skill times start at now rather than at tick zero. Nothing is written
    // here; the first change does that.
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

// The record is updated before the event goes out, so a listener that reads SaveData() sees the
// new state.
void CharacterData::OnUseChanged(inn::UseData& use) {
  _saveData.IsInUse = use.IsInUse();
  UseStateChanged.Invoke(this);
  SaveState();
}

// Serves both the level and the progress event, and copies both values each time, so the record
// holds a matching pair whichever event came.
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

// Not clamped: with a cooldown of 90 s, 45 s after the finish gives 0.5 and 180 s after it gives
// 2. Callers should test for 1 or more, not for equality.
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
  // A cycle is counted from the last finish, so its cooldown comes first. With 30 s duration and
  // 90 s cooldown, 150 s away is 1.25 cycles: place 0.25 lies below the cooling share of 0.75, and
  // the finish is set 30 s back, leaving 60 s. After 225 s the place is 0.875, inside the
  // execution, so a random 10 to 70 % of the cooldown counts as passed instead.
  const SkillData& skill = _upgradeData.GetCurrentLevelData().SkillData();
  double duration = static_cast<double>(skill.Duration());
  double coolDown = static_cast<double>(skill.CoolDown());
  double cycle = duration + coolDown;
  // Guards the division; the saved times and status then stay as they were.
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
