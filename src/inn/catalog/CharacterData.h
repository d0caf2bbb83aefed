#pragma once

#include "engine/core/SceneObject.h"
#include "engine/platform/DateTime.h"
#include "inn/catalog/GameProduct.h"

namespace inn {

// Where a manager's skill stands. Saved; the times are UTC ticks.
struct SkillProgress {
  enum class SkillStatus { None, Executing, Cooling };

  int64_t LastTimeSkillStarted = 0;
  int64_t LastTimeSkillFinished = 0;
  SkillStatus CurrentStatus = SkillStatus::None;

  // Both times are now.
  static SkillProgress Fresh();
};

// What the save keeps of a character.
struct CharacterSaveData {
  int CurrentLevel = 0;
  double CurrentProgress = 0;
  bool IsInUse = false;
  inn::SkillProgress SkillProgress;
};

// A kind of hamster: guest, manager or staff.
class CharacterData : public GameProduct,
                      public IUpgradeable,
                      public IUnlockable,
                      public IUsable,
                      public ISaveable {
 public:
  using SkillStatus = SkillProgress::SkillStatus;

  engine::Event<CharacterData*> UseStateChanged;
  engine::Event<CharacterData*> SkillStatusChanged;
  engine::Event<CharacterData*> CharacterUnlocked;

  // Once a run, by the controller of its kind: reads the save.
  void Initialize();
  void SaveState();

  inn::UpgradeData& UpgradeData() override { return _upgradeData; }
  const inn::UpgradeData& UpgradeData() const { return _upgradeData; }
  inn::UnlockData& UnlockData() override { return _unlockData; }
  void SetUnlocked() override { _unlockData.SetUnlocked(); }
  inn::UseData& UseData() override { return _useData; }
  void SetUsing(bool isUsing, bool shouldNotify) override;
  const std::string& Collection() const override { return _collection; }
  IUnlockable* Unlockable() override { return this; }

  // The skill's timing, by the device's UTC clock. Each setter saves.
  engine::DateTime LastTimeSkillStarted() const;
  void SetLastTimeSkillStarted(engine::DateTime date);
  engine::DateTime LastTimeSkillFinished() const;
  void SetLastTimeSkillFinished(engine::DateTime date);
  SkillStatus GetSkillStatus() const { return _saveData.SkillProgress.CurrentStatus; }
  void SetSkillStatus(SkillStatus status);
  // The share of the cooldown or of the execution that has passed; over at 1.
  float SkillCooldownRemaining();
  float SkillExecutionRemainig();

  bool ShowAlwaysSkillScreen() const { return _showAlwaysSkillScreen; }
  engine::Sprite* HappySprite() const { return _happySprite; }
  engine::SceneObject* SkillExecutor() const { return _skillExecutor; }
  const CharacterSaveData& SaveData() const { return _saveData; }

  // For developers.
  void TestIncreaseProgress();
  void TestUnlock() { SetUnlocked(); }

 private:
  ENGINE_DESCRIBED(CharacterData);
  void Complete() { _unlockData.Complete(Name(), _collection); }
  void LoadSkillStatus();
  void OnUseChanged(inn::UseData& use);
  void OnUpgradeChanged(inn::UpgradeData& upgrade);
  void OnUnlocked(inn::UnlockData&) { CharacterUnlocked.Invoke(this); }

  std::string _collection = "CharactersProgress";
  bool _showAlwaysSkillScreen = true;
  engine::Ref<engine::Sprite> _happySprite;
  engine::Ref<engine::SceneObject> _skillExecutor;
  inn::UpgradeData _upgradeData;
  inn::UnlockData _unlockData;
  inn::UseData _useData;
  CharacterSaveData _saveData;
  bool _isInitialized = false;
};

// The sprites of a hamster, by their paths.
class CharacterDrawableData : public engine::DataAsset {
 public:
  const std::string& Idle() const { return _idle; }
  const std::string& Happy() const { return _happy; }
  const std::string& Greeting() const { return _greeting; }
  const std::string& Sleeping() const { return _sleeping; }
  const std::string& Running1() const { return _running1; }
  const std::string& Running2() const { return _running2; }
  const std::string& Eating() const { return _eating; }

 private:
  ENGINE_DESCRIBED(CharacterDrawableData);
  std::string _idle, _happy, _greeting, _sleeping, _running1, _running2, _eating;
};

}  // namespace inn
