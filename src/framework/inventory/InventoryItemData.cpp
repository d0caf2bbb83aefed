/*
 * Keeps how many of an item are owned in a record that is read from a save variable on first use,
 * held in memory and written back at each change. A second variable may hold an older amount;
 * reading falls back on it, and setting the amount or the limit empties it.
 */
#include "framework/inventory/InventoryItemData.h"

#include <algorithm>
#include <climits>

#include "engine/graphics/Sprite.h"
#include "engine/platform/Log.h"
#include "framework/inventory/InventoryDatabase.h"
#include "framework/save/SaveManager.h"
#include "framework/time/NTimeManager.h"

namespace framework {

namespace {
// How the first versions wrote the date; the save holds it for good.
constexpr const char* kUnlockDate = "MM/dd/yyyy HH:mm:ss";
}  // namespace

ENGINE_TYPE(InventoryItemStoredValues) {
  ENGINE_FIELDS(amount, firstUnlockDate, isRecentlyUnlock);
}

ENGINE_TYPE(InventoryItemData) {
  ENGINE_FIELDS(_id, _localID, _uniqueID, _dataName, _storedJsonSmVariableID, _amountSmVariableID,
                _hasDefaultValue, _defaultValue, _hasUnlimitedAmount, _topAmount, _description,
                _icon);
  type.Loaded<&InventoryItemData::Prepare>();
}

void InventoryItemData::Prepare() {
  _guid = Guid::Parse(_uniqueID).value_or(Guid());
  _storedGuid = Guid::Parse(_storedJsonSmVariableID).value_or(Guid());
  _legacyGuid = Guid::Parse(_amountSmVariableID).value_or(Guid());
}

InventoryData* InventoryItemData::ParentInventory() const {
  // Loading the database is what gives the item its parent.
  if (!_parentInventory) InventoryDatabase::AssetInstance();
  return _parentInventory;
}

int InventoryItemData::GetAmount() {
  // Zero counts as no answer at each stage: a record of 0, an older amount of 5 and a default of 2
  // give 5.
  if (int amount = Values().amount) return amount;
  VariableBase* legacy = LegacyAmount();
  if (int amount = legacy ? legacy->GetValue<int>() : 0) return amount;
  return _hasDefaultValue ? _defaultValue : 0;
}

void InventoryItemData::SetAmount(int amount) {
  InventoryItemStoredValues& values = Values();
  if (values.firstUnlockDate.empty()) {
    values.firstUnlockDate = engine::FormatDate(NTimeManager::CurrentTime(), kUnlockDate);
  }
  // With a limit of 3, 5 becomes 3 and -2 becomes 0.
  values.amount = std::clamp(amount, 0, Limit());
  Write();
  // Otherwise a new amount of 0 would let GetAmount find the older one again.
  TakeLegacyAmount();
  AmountChanged.Invoke(values.amount);
}

void InventoryItemData::SetTopAmount(int topAmount, bool unlimited) {
  _hasUnlimitedAmount = unlimited;
  _topAmount = topAmount;
  InventoryItemStoredValues& values = Values();
  int legacy = TakeLegacyAmount();
  // The older amount counts just when the record has none: with 0 in the record, 8 in the old
  // variable and a limit of 5, the item ends with 5.
  if (values.amount == 0) values.amount = legacy;
  values.amount = std::clamp(values.amount, 0, Limit());
  Write();
}

void InventoryItemData::SetFirstUnlockDate(const std::string& date) {
  Values().firstUnlockDate = date;
  Write();
}

void InventoryItemData::SetIsRecentlyUnlock(bool isRecent) {
  Values().isRecentlyUnlock = isRecent;
  Write();
}

int InventoryItemData::Limit() const {
  // A negative top amount counts as 0, as std::clamp needs a lower bound that isn't above the
  // upper one.
  return _hasUnlimitedAmount ? INT_MAX : std::max(_topAmount, 0);
}

VariableBase* InventoryItemData::LegacyAmount() const {
  return _legacyGuid.IsEmpty() ? nullptr : SaveManager::GetPersistentVariableBase(_legacyGuid);
}

// The amount in the variable of earlier versions, which holds none from here on.
int InventoryItemData::TakeLegacyAmount() {
  VariableBase* legacy = LegacyAmount();
  if (!legacy) return 0;
  int amount = legacy->GetValue<int>();
  legacy->SetValue(0);
  return amount;
}

std::string InventoryItemData::GetStoredDataSMVariableName() const {
  return "InventoryItemStoredData_" + engine::ToText(_id);
}

InventoryItemStoredValues& InventoryItemData::Values() {
  if (!_values) InitializeStoredData();
  return *_values;
}

// An item that the save can't hold, or whose record is broken, starts with nothing.
void InventoryItemData::InitializeStoredData() {
  // Set before anything can fail, because Values dereferences the record right after this call.
  _values.emplace();
  VariableBase* variable = SaveManager::GetPersistentVariableBase(_storedGuid);
  if (!variable) {
    engine::Log::Error("Inventory Item stored data json cloudn't be empty. (" + Path() + ")");
    return;
  }
  try {
    if (auto values = engine::json::FromFields<InventoryItemStoredValues>(variable->Value()))
      _values = *values;
  } catch (const engine::json::Error& e) {
    engine::Log::Error("What the save holds of {} can't be read: {}", Path(), e.what());
  }
}

// Callers must have gone through Values first, for the record is dereferenced here.
void InventoryItemData::Write() {
  if (VariableBase* variable = SaveManager::GetPersistentVariableBase(_storedGuid)) {
    variable->SetValue(engine::json::ToFields(*_values));
  }
}

}  // namespace framework
