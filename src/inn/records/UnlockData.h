#pragma once

#include <string>

#include "engine/core/Event.h"
#include "engine/core/Object.h"
#include "framework/inventory/InventoryItemData.h"

namespace inn {

// Whether the player owns an item of the catalog, may buy it yet, and has seen it.
class UnlockData {
 public:
  enum class AvailableStatus { Locked, JustDiscovered, Available };

  engine::Event<UnlockData&> AvailableStatusChanged;
  engine::Event<UnlockData&> UnlockStateChanged;
  engine::Event<UnlockData&> NewStateChanged;

  bool IsUnlocked() const;
  // Raises `UnlockStateChanged` also for an item that is unlocked already.
  void SetUnlocked();
  // For what is made of other items: nothing of its own is recorded.
  void SetUnlockedByParts();

  // The item of the inventory that records the ownership, or none.
  framework::InventoryItemData* ItemData() const;

  // The save variable that holds the owner's record; empty when there is none.
  framework::Guid Guid() const;
  void SetGuid(const framework::Guid& guid) { _saveGUID = guid.ToText(); }
  const std::string& StringGUID() const { return _saveGUID; }
  // Names the item in logs and analytics.
  std::string SaveName() const { return _inventoryName + _inventoryItemName; }

  AvailableStatus Status() const { return _availableStatus; }
  void SetStatus(AvailableStatus status);
  bool IsNew() const { return _isNew; }
  void SetIsNew(bool isNew);
  bool ShouldNotifyNew() const { return _shouldNotifyNew; }
  double ReputationNeeded() const { return _reputationNeeded; }
  void SetReputationNeeded(double reputation) { _reputationNeeded = reputation; }
  bool IsUnlockedByDefault() const { return _isUnlockedByDefault; }
  const std::string& InventoryName() const { return _inventoryName; }
  void SetInventoryName(const std::string& name);
  const std::string& InventoryItemName() const { return _inventoryItemName; }
  engine::Object* Owner() const { return _owner; }
  void SetOwner(engine::Object* owner) { _owner = owner; }

  // Names left out in authored data follow from the asset's own name. The save variable, when not
  // given by its id, is the one of that name in the collection.
  void Complete(const std::string& assetName, const std::string& collection = "");

 private:
  ENGINE_DESCRIBED(UnlockData);

  std::string _saveGUID;
  std::string _inventoryName;
  std::string _inventoryItemName;
  bool _isUnlocked = false;
  AvailableStatus _availableStatus = AvailableStatus::Locked;
  bool _shouldNotifyNew = false;
  bool _isNew = false;
  double _reputationNeeded = 0;
  bool _isUnlockedByDefault = false;

  std::string _saveCollection;
  std::string _saveVariable;
  mutable engine::Ref<framework::InventoryItemData> _itemData;
  engine::Ref<engine::Object> _owner;
};

}  // namespace inn
