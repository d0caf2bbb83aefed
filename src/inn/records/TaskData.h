/*
 * Describes a task of the guide as authored data: what has to be done, how much of it, and what it
 * pays. The kind in `_taskType` decides which other fields count, and the Requires tests derive
 * their answers from it. Code that handles a task should ask those tests first and then read the
 * matching amount or reference.
 */
#pragma once

#include <string>

#include "engine/core/Asset.h"
#include "framework/inventory/InventoryItemData.h"
#include "inn/economy/CurrencyType.h"

namespace inn {

// Declared only, since this header merely points to them. Code that looks inside one has to
// include its header.
class CharacterData;
class FurnitureData;
class FurnitureSkinData;
class RecipeData;
class ZoneData;

// One task of the to-do guide.
class TaskData : public engine::DataAsset {
 public:
  // The order matters: `RequiresFixedAmount` takes the kinds before BuyFurniture as counted ones.
  // WatchAds comes before it and passes, HireManager comes after it and doesn't, so a new counted
  // kind must be inserted above BuyFurniture.
  enum class TaskType {
    InviteGuests,
    CollectGoldDrops,
    TakeOrders,
    WatchAds,
    BuyFurniture,
    HireManager,
    BuyRecipe,
    BuyZone,
    RecruitStaff,
  };

  framework::InventoryItemData* InventoryItem() const { return _inventoryItem; }
  const std::string& TaskTitle() const { return _taskTitle; }
  const std::string& TaskDescription() const { return _taskDescription; }
  CurrencyType RewardType() const { return _rewardType; }
  TaskType TaskRequired() const { return _taskType; }
  double RequiredAmount() const { return _requiredAmount; }
  CharacterData* RequiredManager() const { return _requiredManager; }
  ZoneData* RequiredZone() const { return _requiredZone; }
  RecipeData* RequiredRecipe() const { return _requiredRecipe; }
  FurnitureData* RequiredFurniture() const { return _requiredFurniture; }
  FurnitureSkinData* RequiredSkin() const;

  bool IsClaimed() const;
  void Claim();

  // Counted against `RequiredAmount`.
  bool RequiresFixedAmount() const { return _taskType < TaskType::BuyFurniture; }
  bool RequiresFurniture() const { return _taskType == TaskType::BuyFurniture; }
  bool RequiresManager() const;
  bool RequiresRecipe() const { return _taskType == TaskType::BuyRecipe; }
  bool RequiresZone() const { return _taskType == TaskType::BuyZone; }

  // A dynamic reward is a share of the price of what is to be bought, or minutes of tips.
  double RewardAmount() const;

 private:
  ENGINE_DESCRIBED(TaskData);

  engine::Ref<framework::InventoryItemData> _inventoryItem;
  std::string _taskTitle;
  std::string _taskDescription;
  CurrencyType _rewardType = CurrencyType::SoftCurrency;
  bool _isDynamicReward = false;
  double _rewardAmount = 0;
  // A task left at its defaults is an InviteGuests one with an amount of 0, so it counts as a
  // fixed-amount task.
  TaskType _taskType = TaskType::InviteGuests;
  double _requiredAmount = 0;
  engine::Ref<CharacterData> _requiredManager;
  engine::Ref<ZoneData> _requiredZone;
  engine::Ref<RecipeData> _requiredRecipe;
  engine::Ref<FurnitureData> _requiredFurniture;
  // Kept as a number, not as a reference like the fields above.
  int _requiredSkin = 0;
};

}  // namespace inn
