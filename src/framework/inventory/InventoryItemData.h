#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/core/Asset.h"
#include "engine/core/Event.h"
#include "framework/save/Guid.h"

namespace engine {
class Sprite;
}

namespace framework {

class InventoryData;
class VariableBase;

// What the save keeps of an item.
struct InventoryItemStoredValues {
  int amount = 0;
  std::string firstUnlockDate;
  bool isRecentlyUnlock = false;
};

// Something the player can own, once or many times. Authored in a file of its inventory, see
// assets/data/Inventory/README.md; how many are owned lies in the save.
class InventoryItemData : public engine::DataAsset {
 public:
  int ID() const { return _id; }
  int LocalID() const { return _localID; }
  const std::string& UniqueID() const { return _uniqueID; }
  const Guid& UniqueGUID() const { return _guid; }
  // Not unique; the asset's own name unless authored.
  const std::string& DataName() const { return _dataName.empty() ? Name() : _dataName; }
  const std::string& Description() const { return _description; }
  engine::Sprite* Icon() const { return _icon; }
  InventoryData* ParentInventory() const;
  bool HasDefaultValue() const { return _hasDefaultValue; }
  int DefaultValue() const { return _defaultValue; }
  bool HasUnlimitedAmount() const { return _hasUnlimitedAmount; }
  int TopAmount() const { return _topAmount; }

  virtual int GetAmount();
  // Keeps within the item's limits. The first call, with any amount, dates the unlocking.
  virtual void SetAmount(int amount);
  virtual void SetTopAmount(int topAmount, bool unlimited);
  virtual std::string GetFirstUnlockDate() { return Values().firstUnlockDate; }
  virtual void SetFirstUnlockDate(const std::string& date);
  virtual bool GetIsRecentlyUnlock() { return Values().isRecentlyUnlock; }
  virtual void SetIsRecentlyUnlock(bool isRecent);
  virtual bool IsUnlocked() { return GetAmount() != 0; }
  virtual bool IsConsumable() const { return _topAmount >= 2 || _hasUnlimitedAmount; }

  // With the new amount, at every `SetAmount`.
  engine::Event<int> AmountChanged;

  // The item's variable in the save: the empty GUID when it has none.
  Guid GetStoredDataSMVariableGUID() const { return _storedGuid; }
  std::string GetStoredDataSMVariableName() const;
  // Reads what the save holds.
  void InitializeStoredData();
  // The next use reads it anew.
  void ForgetStoredData() { _values.reset(); }

 private:
  ENGINE_DESCRIBED(InventoryItemData);
  friend class InventoryDatabase;

  void Prepare();
  InventoryItemStoredValues& Values();
  void Write();
  int Limit() const;
  VariableBase* LegacyAmount() const;
  int TakeLegacyAmount();

  int _id = 0;
  int _localID = 0;
  std::string _uniqueID;
  std::string _dataName;
  std::string _storedJsonSmVariableID;
  std::string _amountSmVariableID;
  bool _hasDefaultValue = false;
  int _defaultValue = 0;
  bool _hasUnlimitedAmount = false;
  int _topAmount = 1;
  std::string _description;
  engine::Ref<engine::Sprite> _icon;

  Guid _guid;
  Guid _storedGuid;
  Guid _legacyGuid;
  engine::Ref<InventoryData> _parentInventory;
  std::optional<InventoryItemStoredValues> _values;
};

}  // namespace framework
