#pragma once

#include <array>

#include "engine/core/Asset.h"
#include "engine/core/Math.h"
#include "inn/catalog/Capabilities.h"
#include "inn/economy/RewardData.h"

namespace inn {

class QuestTargetData;
class QuestTargetLimit;

// What the save keeps of a quest.
struct QuestSaveData {
  bool IsClaimed = false;
  int CurrentLevel = 0;
};

// A counter with a target that pays when the player claims it. It follows the persistent statistic
// of its name, or what its dynamic target counts. An incremental one climbs through levels, each
// asking for more, up to its limit.
class QuestDescriptionData : public engine::DataAsset,
                             public ICatalogable,
                             public INameable,
                             public IRewardable {
 public:
  engine::Event<QuestDescriptionData*> QuestLoaded, QuestUpdated, QuestClaimed, QuestResetted;

  // To all four.
  template <class Owner, class Base>
  void AddListener(Owner owner, void (Base::*listener)(QuestDescriptionData*)) {
    for (auto* news : News()) news->Add(owner, listener);
  }
  template <class Owner, class Base>
  void RemoveListener(Owner* owner, void (Base::*listener)(QuestDescriptionData*)) {
    for (auto* news : News()) news->Remove(owner, listener);
  }

  // Once a run; then `LoadSaveData` or `ResetProgress`.
  void Initialize();
  void LoadSaveData();
  void ResetProgress();
  void Save();

  double Limit() const;
  // In all, from the first level on.
  double GetLevelTarget(int level) const;
  double Target() const { return GetLevelTarget(_saveData.CurrentLevel); }
  double Progress() const;
  // Of the current level's step.
  double ProgressNormilized() const;
  bool IsClaimed() const { return _saveData.IsClaimed; }
  bool IsComplete() const { return Progress() >= Limit(); }
  bool CanBeClaimed() const { return !IsClaimed() && Progress() >= Target(); }
  const QuestSaveData& SaveData() const { return _saveData; }
  const std::string& StatName() const { return statName; }
  const std::string& QuestDescription() const { return questDescription; }

  void Add();
  // Ask `CanBeClaimed` first.
  void ClaimQuest(float x, float y);

  const inn::NameData& NameData() const override { return _nameData; }
  const inn::RewardableData& RewardableData() const override { return _rewardableData; }
  engine::Object* Owner() const override { return nullptr; }
  void SetOwner(engine::Object*) override {}

 private:
  ENGINE_DESCRIBED(QuestDescriptionData);
  std::array<engine::Event<QuestDescriptionData*>*, 4> News() {
    return {&QuestLoaded, &QuestUpdated, &QuestClaimed, &QuestResetted};
  }
  void OnStatistic(const std::string&, double) { QuestUpdated.Invoke(this); }

  std::string questDescription;
  bool isPersistent = false;  // may be claimed again once its limit has grown
  std::string statName;
  bool _useDynamicTarget = false;
  engine::Ref<QuestTargetData> _dynamicTarget;
  double _target = 0;
  bool isIncremental = false;
  float _incrementPerLevel = 0.1f;
  bool _hasLimit = false;
  bool _useDynamicLimit = false;
  double _limit = 0;
  engine::Ref<QuestTargetLimit> _dynamicLimit;
  inn::NameData _nameData;
  inn::RewardableData _rewardableData;
  QuestSaveData _saveData;
};

}  // namespace inn
