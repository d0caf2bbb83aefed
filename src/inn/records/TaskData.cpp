/*
 * Defines a task whose claimed state lives in an inventory item and whose reward is either fixed
 * or scaled by what the task asks for. The task type decides which required asset is read, so that
 * one has to be set.
 */
#include "inn/records/TaskData.h"

#include "inn/catalog/CharacterData.h"
#include "inn/catalog/FurnitureData.h"
#include "inn/catalog/RecipeData.h"
#include "inn/catalog/ZoneData.h"
#include "inn/economy/TipsCalculator.h"
#include "inn/economy/TipsCounter.h"

namespace inn {

ENGINE_ENUM(TaskData::TaskType, InviteGuests, CollectGoldDrops, TakeOrders, WatchAds, BuyFurniture,
            HireManager, BuyRecipe, BuyZone, RecruitStaff);

ENGINE_TYPE(TaskData) {
  type.Base<engine::DataAsset>();
  ENGINE_FIELDS(_inventoryItem, _taskTitle, _taskDescription, _rewardType, _isDynamicReward,
                _rewardAmount, _taskType, _requiredAmount, _requiredManager, _requiredZone,
                _requiredRecipe, _requiredFurniture, _requiredSkin);
}

FurnitureSkinData* TaskData::RequiredSkin() const {
  // An index outside the skins, negative ones included, makes `at` throw.
  return _requiredFurniture->Skins().at(static_cast<size_t>(_requiredSkin));
}

bool TaskData::IsClaimed() const {
  // Without an inventory item a task never counts as claimed, and Claim does nothing.
  return _inventoryItem && _inventoryItem->IsUnlocked();
}

void TaskData::Claim() {
  if (_inventoryItem) _inventoryItem->SetAmount(1);
}

bool TaskData::RequiresManager() const {
  return _taskType == TaskType::HireManager || _taskType == TaskType::RecruitStaff;
}

double TaskData::RewardAmount() const {
  // A dynamic amount is a factor: 0.5 on a price of 400 pays 200.
  if (!_isDynamicReward) return _rewardAmount;
  switch (_taskType) {
    case TaskType::BuyFurniture:
      return _rewardAmount * RequiredSkin()->PurchaseData().Price();
    case TaskType::HireManager:
      return _rewardAmount * _requiredManager->PurchaseData().Price();
    case TaskType::BuyRecipe:
      return _rewardAmount * _requiredRecipe->PurchaseData().Price();
    case TaskType::BuyZone:
      return _rewardAmount * _requiredZone->PurchaseData().Price();
    default:
      // Here the factor acts as minutes of reception tips: 10 at 30 a minute pays 300.
      return _rewardAmount * TipsCounter::ReceptionTipsPerMinute();
  }
}

}  // namespace inn
