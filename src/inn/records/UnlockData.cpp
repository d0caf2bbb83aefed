/*
 * Tracks whether an item is owned, new and available, and tells listeners of changes. Ownership is
 * read from the inventory item that `ItemData` finds by name, with `_isUnlocked` as the fallback
 * when there is none. The setters store the new state before they raise an event, so a listener
 * that asks back sees the new value.
 */
#include "inn/records/UnlockData.h"

#include "engine/platform/Log.h"
#include "framework/inventory/InventoryDatabase.h"
#include "framework/save/SaveManager.h"

namespace inn {

ENGINE_ENUM(UnlockData::AvailableStatus, Locked, JustDiscovered, Available);

ENGINE_TYPE(UnlockData) {
  ENGINE_FIELDS(_saveGUID, _inventoryName, _inventoryItemName, _shouldNotifyNew, _reputationNeeded,
                _isUnlockedByDefault);
}

bool UnlockData::IsUnlocked() const {
  if (_isUnlockedByDefault) return true;
  framework::InventoryItemData* item = ItemData();
  return item ? item->IsUnlocked() : _isUnlocked;
}

// The amount is set, not added, so a second call still leaves one. The events come last, when
// ownership is already recorded.
void UnlockData::SetUnlocked() {
  if (framework::InventoryItemData* item = ItemData()) {
    item->SetAmount(1);
  } else {
    _isUnlocked = true;
    engine::Log::Error("No Inventory item associated: " + _inventoryName + " " +
                       _inventoryItemName);
  }
  framework::SaveManager::SaveThisFrame();
  SetIsNew(true);
  UnlockStateChanged.Invoke(*this);
}

// Sets only the fallback flag, which `IsUnlocked` reads just when `ItemData` finds no item.
void UnlockData::SetUnlockedByParts() {
  _isUnlocked = true;
  SetIsNew(true);
  UnlockStateChanged.Invoke(*this);
}

// Only a hit is cached; after a miss the next call searches again, so an item that turns up later
// is still found. Without an inventory name the item is looked up by its own name alone.
framework::InventoryItemData* UnlockData::ItemData() const {
  if (_itemData) return _itemData;
  if (_inventoryItemName.find_first_not_of(" \t\r\n") == std::string::npos) return nullptr;
  if (_inventoryName.empty()) {
    _itemData = framework::InventoryDatabase::GetItemByName(_inventoryItemName);
  } else if (auto* inventory = framework::InventoryDatabase::GetInventoryByName(_inventoryName)) {
    for (const auto& item : inventory->Items()) {
      if (item->DataName() != _inventoryItemName) continue;
      _itemData = item;
      break;
    }
  }
  return _itemData;
}

// A stored id wins over the collection. Text that can't be parsed gives an empty id and doesn't
// fall through to the save variable.
framework::Guid UnlockData::Guid() const {
  if (!_saveGUID.empty()) {
    return framework::Guid::Parse(_saveGUID).value_or(framework::Guid());
  }
  if (_saveCollection.empty()) return {};
  auto* variable =
      framework::SaveManager::GetPersistentVariableBase(_saveCollection, _saveVariable);
  return variable ? variable->IdVariable() : framework::Guid();
}

void UnlockData::SetStatus(AvailableStatus status) {
  if (status == _availableStatus) return;
  _availableStatus = status;
  AvailableStatusChanged.Invoke(*this);
}

void UnlockData::SetIsNew(bool isNew) {
  if (isNew == _isNew) return;
  _isNew = isNew;
  NewStateChanged.Invoke(*this);
}

void UnlockData::SetInventoryName(const std::string& name) {
  _inventoryName = name;
  // The cached item may belong to the former inventory; dropping it makes `ItemData` search anew.
  _itemData = nullptr;
}

void UnlockData::Complete(const std::string& assetName, const std::string& collection) {
  if (_inventoryItemName.empty()) _inventoryItemName = assetName;
  _saveCollection = collection;
  _saveVariable = assetName;
}

}  // namespace inn
