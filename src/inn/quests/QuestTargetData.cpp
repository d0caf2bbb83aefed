/*
 * Counts how far a quest has come from the present state of products, zones and other quests, and
 * works out where it ends. Most targets subscribe in Initialize to the events that change their
 * count, and the handlers lead through Tell to the owner's QuestUpdated. The count is not stored:
 * GetProgress walks the catalogs again at each call. The limits make similar walks, but
 * QuestTargetLimit::Initialize keeps their result, so it has to run before the limit is asked for.
 */
#include "inn/quests/QuestTargetData.h"

#include <algorithm>

#include "inn/catalog/FurnitureData.h"
#include "inn/catalog/ProductsCatalogData.h"
#include "inn/catalog/ZoneData.h"
#include "inn/quests/QuestDescriptionData.h"
#include "toolkit/records/StatisticsController.h"

namespace inn {

ENGINE_TYPE(QuestTargetData) {
  type.Base<engine::DataAsset>();
}
ENGINE_TYPE(CompleteAllQuestsTargetData) {
  type.Base<QuestTargetData>();
  ENGINE_FIELDS(_quests);
}
ENGINE_TYPE(UnlockableQuestTargetData) {
  type.Base<QuestTargetData>();
  ENGINE_FIELDS(_catalogGroup);
}
ENGINE_TYPE(UnlockFurnitureQuestTargetData) {
  type.Base<QuestTargetData>();
  ENGINE_FIELDS(_zones, _groupType);
}
ENGINE_TYPE(BuyFurnitureQuestTargetData) {
  type.Base<QuestTargetData>();
  ENGINE_FIELDS(_zones, _groupType, _target);
}
ENGINE_TYPE(UpgradeableQuestTargetData) {
  type.Base<QuestTargetData>();
  ENGINE_FIELDS(_catalogGroup);
}
ENGINE_TYPE(QuestTargetLimit) {
  type.Base<engine::DataAsset>();
}
ENGINE_TYPE(CatalogCountLimit) {
  type.Base<QuestTargetLimit>();
  ENGINE_FIELDS(_catalogGroup);
}
ENGINE_TYPE(FurnitureLimit) {
  type.Base<QuestTargetLimit>();
  ENGINE_FIELDS(_zones, _groupType);
}
ENGINE_TYPE(UpgradesCountLimit) {
  type.Base<QuestTargetLimit>();
  ENGINE_FIELDS(_catalogGroup);
}

namespace {

// Joins the catalogs in their order and drops no duplicates, so a product that two catalogs of the
// group list is counted twice.
template <class T>
std::vector<T*> ProductsOf(const CatalogGroup* group) {
  std::vector<T*> all;
  for (const ProductsCatalogData* catalog : group->Catalogs()) {
    std::vector<T*> products = catalog->ProductsOf<T>();
    all.insert(all.end(), products.begin(), products.end());
  }
  return all;
}

// Ignores whether the zone is open; callers that care test the zone themselves. The group type has
// to match exactly.
std::vector<FurnitureSkinData*> SkinsOf(const ZoneData& zone, const std::string& groupType) {
  std::vector<FurnitureSkinData*> skins;
  for (const FurnitureData* item : zone.Furniture()) {
    if (item->GroupType() != groupType) continue;
    skins.insert(skins.end(), item->Skins().begin(), item->Skins().end());
  }
  return skins;
}

double CountUnlocked(const auto& items) {
  return static_cast<double>(std::ranges::count_if(
      items, [](IUnlockable* item) { return item->UnlockData().IsUnlocked(); }));
}

}  // namespace

void QuestTargetData::Tell() const {
  // The owner is set by Initialize; until then changes pass in silence.
  if (_owner) _owner->QuestUpdated.Invoke(_owner);
}

void CompleteAllQuestsTargetData::Initialize(QuestDescriptionData* owner) {
  QuestTargetData::Initialize(owner);
  for (QuestDescriptionData* quest : _quests) {
    quest->QuestClaimed.Add(this, &CompleteAllQuestsTargetData::OnClaimed);
  }
}

// Counts claimed quests, not merely completed ones: with two of three claimed it gives 2 against a
// GetTarget of 3.
double CompleteAllQuestsTargetData::GetProgress() {
  return static_cast<double>(
      std::ranges::count_if(_quests, [](const auto& quest) { return quest->IsClaimed(); }));
}

void UnlockableQuestTargetData::Initialize(QuestDescriptionData* owner) {
  QuestTargetData::Initialize(owner);
  for (IUnlockable* item : ProductsOf<IUnlockable>(_catalogGroup)) {
    item->UnlockData().UnlockStateChanged.Add(this, &UnlockableQuestTargetData::OnUnlocked);
  }
}

double UnlockableQuestTargetData::GetProgress() {
  return CountUnlocked(ProductsOf<IUnlockable>(_catalogGroup));
}

void UnlockFurnitureQuestTargetData::Initialize(QuestDescriptionData* owner) {
  QuestTargetData::Initialize(owner);
  for (ZoneData* zone : _zones->Zones()) {
    // The zone is listened to as well as its skins, because opening it can raise the count at
    // once: GetProgress leaves out skins in closed zones.
    zone->UnlockData().UnlockStateChanged.Add(this, &UnlockFurnitureQuestTargetData::OnUnlocked);
    for (FurnitureSkinData* skin : SkinsOf(*zone, _groupType)) {
      skin->UnlockData().UnlockStateChanged.Add(this, &UnlockFurnitureQuestTargetData::OnUnlocked);
    }
  }
}

void UnlockFurnitureQuestTargetData::OnUnlocked(UnlockData& unlock) {
  // Only a change to unlocked is passed on.
  if (unlock.IsUnlocked()) Tell();
}

double UnlockFurnitureQuestTargetData::GetProgress() {
  double count = 0;
  for (ZoneData* zone : _zones->Zones()) {
    // Three owned skins in an open zone and two in a closed one give 3.
    if (zone->UnlockData().IsUnlocked()) count += CountUnlocked(SkinsOf(*zone, _groupType));
  }
  return count;
}

double BuyFurnitureQuestTargetData::GetProgress() {
  auto sells = [this](ZoneData* zone) {
    return zone->UnlockData().IsUnlocked() &&
           std::ranges::any_of(SkinsOf(*zone, _groupType), &FurnitureSkinData::IsForSale);
  };
  // Returning the target itself makes the quest complete when no open zone has a skin of this kind
  // for sale. That also covers an empty group and one whose zones are all closed.
  if (std::ranges::none_of(_zones->Zones(), sells)) return _target;
  // Needs the owner from Initialize, since the statistic is looked up by the quest's own name for
  // it.
  return toolkit::StatisticsController::Instance()->GetPersistentStatisticValue(
      Owner()->StatName());
}

void UpgradeableQuestTargetData::Initialize(QuestDescriptionData* owner) {
  QuestTargetData::Initialize(owner);
  for (IUpgradeable* item : ProductsOf<IUpgradeable>(_catalogGroup)) {
    item->UpgradeData().LevelUpdated.Add(this, &UpgradeableQuestTargetData::OnLevelUpdated);
  }
}

// Adds the levels as they stand, so items at levels 2, 0 and 3 give 5.
double UpgradeableQuestTargetData::GetProgress() {
  double sum = 0;
  for (IUpgradeable* item : ProductsOf<IUpgradeable>(_catalogGroup)) {
    sum += item->UpgradeData().CurrentLevel();
  }
  return sum;
}

double CatalogCountLimit::Count() const {
  return static_cast<double>(ProductsOf<ICatalogable>(_catalogGroup).size());
}

double FurnitureLimit::Count() const {
  size_t count = 0;
  // Closed zones count too, unlike in UnlockFurnitureQuestTargetData::GetProgress, so the limit
  // includes skins that can't count yet.
  for (const ZoneData* zone : _zones->Zones()) count += SkinsOf(*zone, _groupType).size();
  return static_cast<double>(count);
}

double UpgradesCountLimit::Count() const {
  int count = 0;
  for (IUpgradeable* item : ProductsOf<IUpgradeable>(_catalogGroup)) {
    // An item with five levels adds 4 and one with a single level adds 0; the max keeps an item
    // without levels from taking 1 away.
    count += std::max(item->UpgradeData().LevelsCount() - 1, 0);
  }
  return count;
}

}  // namespace inn
