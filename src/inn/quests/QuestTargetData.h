#pragma once

#include "engine/core/Asset.h"
#include "inn/catalog/Capabilities.h"

namespace inn {

class CatalogGroup;
class QuestDescriptionData;
class ZonesGroup;

// What a quest counts instead of a statistic.
class QuestTargetData : public engine::DataAsset {
 public:
  // Listens to whatever changes the count, for the quest to tell of it.
  virtual void Initialize(QuestDescriptionData* owner) { _owner = owner; }
  // 0 where the quest itself holds the target.
  virtual double GetTarget() { return 0; }
  virtual double GetProgress() = 0;
  virtual double GetProgressNormilized() { return 0; }

 protected:
  void Tell() const;
  const QuestDescriptionData* Owner() const { return _owner; }

 private:
  engine::Ref<QuestDescriptionData> _owner;
};

// The other quests that are claimed.
class CompleteAllQuestsTargetData : public QuestTargetData {
 public:
  void Initialize(QuestDescriptionData* owner) override;
  double GetTarget() override { return static_cast<double>(_quests.size()); }
  double GetProgress() override;
  double GetProgressNormilized() override { return GetProgress() / GetTarget(); }

 private:
  ENGINE_DESCRIBED(CompleteAllQuestsTargetData);
  void OnClaimed(QuestDescriptionData*) { Tell(); }
  std::vector<engine::Ref<QuestDescriptionData>> _quests;
};

// The products of a group that the player owns.
class UnlockableQuestTargetData : public QuestTargetData {
 public:
  void Initialize(QuestDescriptionData* owner) override;
  double GetProgress() override;

 private:
  ENGINE_DESCRIBED(UnlockableQuestTargetData);
  void OnUnlocked(UnlockData&) { Tell(); }
  engine::Ref<CatalogGroup> _catalogGroup;
};

// The skins that the player owns in open zones, of furniture of one kind.
class UnlockFurnitureQuestTargetData : public QuestTargetData {
 public:
  void Initialize(QuestDescriptionData* owner) override;
  double GetProgress() override;

 private:
  ENGINE_DESCRIBED(UnlockFurnitureQuestTargetData);
  void OnUnlocked(UnlockData& unlock);
  engine::Ref<ZonesGroup> _zones;
  std::string _groupType = "Furniture";
};

// Furniture bought since the quest began; done as well when the shops have none left for the
// player.
class BuyFurnitureQuestTargetData : public QuestTargetData {
 public:
  double GetTarget() override { return _target; }
  double GetProgress() override;

 private:
  ENGINE_DESCRIBED(BuyFurnitureQuestTargetData);
  engine::Ref<ZonesGroup> _zones;
  std::string _groupType = "Furniture";
  double _target = 1;
};

// The levels of the products of a group, added up.
class UpgradeableQuestTargetData : public QuestTargetData {
 public:
  void Initialize(QuestDescriptionData* owner) override;
  double GetProgress() override;

 private:
  ENGINE_DESCRIBED(UpgradeableQuestTargetData);
  void OnLevelUpdated(UpgradeData&) { Tell(); }
  engine::Ref<CatalogGroup> _catalogGroup;
};

// Where a quest ends: as much as the game has. Counted once.
class QuestTargetLimit : public engine::DataAsset {
 public:
  void Initialize() { _limit = Count(); }
  double GetTargetLimit() const { return _limit; }

 private:
  virtual double Count() const = 0;
  double _limit = 0;
};

// The products of a group.
class CatalogCountLimit : public QuestTargetLimit {
  ENGINE_DESCRIBED(CatalogCountLimit);
  double Count() const override;
  engine::Ref<CatalogGroup> _catalogGroup;
};

// The skins of all zones, of furniture of one kind.
class FurnitureLimit : public QuestTargetLimit {
  ENGINE_DESCRIBED(FurnitureLimit);
  double Count() const override;
  engine::Ref<ZonesGroup> _zones;
  std::string _groupType = "Furniture";
};

// The levels above the first that the products of a group have.
class UpgradesCountLimit : public QuestTargetLimit {
  ENGINE_DESCRIBED(UpgradesCountLimit);
  double Count() const override;
  engine::Ref<CatalogGroup> _catalogGroup;
};

}  // namespace inn
