#pragma once

#include <string_view>
#include <vector>

#include "framework/inventory/InventoryData.h"

namespace framework {

// Everything that can be owned, by inventory. Loads itself on first use. Lookups give none, or an
// empty list, for what does not exist.
class InventoryDatabase : public engine::DataAsset {
 public:
  static InventoryDatabase* AssetInstance();

  static const std::vector<engine::Ref<InventoryData>>& GetAllInventories();
  static std::vector<InventoryItemData*> GetAllItems();

  static InventoryData* GetInventoryByID(int id);
  static InventoryData* GetInventoryByUniqueID(const Guid& id);
  static InventoryData* GetInventoryByUniqueID(std::string_view id);
  static InventoryData* GetInventoryByName(std::string_view name);

  static InventoryItemData* GetItemByID(int id);
  static InventoryItemData* GetItemByUniqueID(const Guid& id);
  static InventoryItemData* GetItemByUniqueID(std::string_view id);
  // Names are not unique. In the database's order.
  static std::vector<InventoryItemData*> GetItemsByName(std::string_view name);
  static InventoryItemData* GetItemByName(std::string_view name);
  // By the save variable that holds the item's record.
  static std::vector<InventoryItemData*> GetItemsBySMVariableID(std::string_view id);
  static InventoryItemData* GetItemBySMVariableID(std::string_view id);

  // Reads what the save holds of every item; run once after the first scene has loaded.
  static void InitializeStoredData();

 private:
  ENGINE_DESCRIBED(InventoryDatabase);
  void Prepare();

  std::vector<engine::Ref<InventoryData>> _inventories;
};

}  // namespace framework
