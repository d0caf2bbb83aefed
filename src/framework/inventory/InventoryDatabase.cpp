/*
 * Loads the inventories and answers lookups from hash maps that are built on first use. Loading
 * gives each inventory its items in ID order and tells those items their parent; then Ready walks
 * the inventories and fills the index that the lookups read. The index holds plain pointers and
 * text views into the assets, so it relies on the asset reference it keeps beside them. When a
 * save is replaced, the items forget their records and read them again at the next use.
 */
#include "framework/inventory/InventoryDatabase.h"

#include <algorithm>
#include <unordered_map>

#include "engine/core/AssetStore.h"
#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"
#include "framework/save/SaveManager.h"

namespace framework {

using engine::Ref;

ENGINE_TYPE(InventoryDatabase) {
  ENGINE_FIELDS(_inventories);
  type.Loaded<&InventoryDatabase::Prepare>();
}

namespace {

constexpr const char* kPath = "Inventory/InventoryDatabase";
constexpr const char* kItems = "Inventory/Items/";

struct Index {
  Ref<InventoryDatabase> asset;
  std::vector<InventoryItemData*> items;
  std::unordered_map<int, InventoryData*> inventoryById;
  std::unordered_map<Guid, InventoryData*> inventoryByGuid;
  // The keys are views of the inventories' own names, which must not change while the index
  // stands.
  std::unordered_map<std::string_view, InventoryData*> inventoryByName;
  std::unordered_map<int, InventoryItemData*> byId;
  std::unordered_map<Guid, InventoryItemData*> byGuid;
  std::unordered_map<std::string_view, std::vector<InventoryItemData*>> byName;
  std::unordered_map<Guid, std::vector<InventoryItemData*>> byVariable;

  // Where an ID, a GUID or an inventory name occurs twice, try_emplace keeps the first and leaves
  // later ones out of that map. Item names and save variables gather all their items instead.
  void Add(InventoryData* inventory) {
    inventoryById.try_emplace(inventory->ID(), inventory);
    inventoryByGuid.try_emplace(inventory->UniqueGUID(), inventory);
    inventoryByName.try_emplace(inventory->DataName(), inventory);
    for (const auto& item : inventory->Items()) {
      items.push_back(item);
      byId.try_emplace(item->ID(), item);
      byGuid.try_emplace(item->UniqueGUID(), item);
      byName[item->DataName()].push_back(item);
      // Items without a variable all land under the empty GUID.
      byVariable[item->GetStoredDataSMVariableGUID()].push_back(item);
    }
  }
};

// The database with its index; empty while the asset is missing.
Index& Ready() {
  Index& index = engine::State<Index>();
  if (index.asset) return index;
  // Nothing of a previous asset may stay, since the maps hold bare pointers into it.
  index = {};
  index.asset = engine::Assets::Load<InventoryDatabase>(kPath);
  if (!index.asset) {
    engine::Log::Error("InventoryDatabase doesn't exist in assets/data/{}.json", kPath);
    return index;
  }
  // The asset is already in the index here, so GetAllInventories reads it straight and doesn't
  // come back into Ready.
  for (const auto& inventory : InventoryDatabase::GetAllInventories()) index.Add(inventory);
  // A save that was replaced as a whole must not be overwritten with what was read before.
  SaveManager::OnDeserializeSave().Add(index.asset.Get(), [] {
    for (InventoryItemData* item : engine::State<Index>().items) item->ForgetStoredData();
  });
  return index;
}

template <class Map, class Key>
auto Find(const Map& map, const Key& key) -> typename Map::mapped_type {
  // A miss gives a value-initialized result, which is a null pointer or an empty list; a list that
  // is found is returned as a copy.
  auto it = map.find(key);
  return it == map.end() ? typename Map::mapped_type() : it->second;
}

template <class T>
T* First(const std::vector<T*>& all) {
  return all.empty() ? nullptr : all.front();
}

}  // namespace

// Each inventory's items lie in a file, or folder, of its name.
void InventoryDatabase::Prepare() {
  for (InventoryData* inventory : _inventories) {
    inventory->_items.clear();
    for (auto* item : engine::Assets::LoadAll<InventoryItemData>(kItems + inventory->Name())) {
      item->_parentInventory = inventory;
      inventory->_items.push_back(item);
    }
    // Items with equal IDs keep the order they were loaded in.
    std::ranges::stable_sort(inventory->_items, {}, [](const auto& item) { return item->ID(); });
  }
}

InventoryDatabase* InventoryDatabase::AssetInstance() {
  return Ready().asset;
}

const std::vector<Ref<InventoryData>>& InventoryDatabase::GetAllInventories() {
  // The caller gets a reference, so the empty list must outlive the call.
  static const std::vector<Ref<InventoryData>> s_none;
  InventoryDatabase* asset = engine::State<Index>().asset;
  if (!asset) asset = AssetInstance();
  return asset ? asset->_inventories : s_none;
}
std::vector<InventoryItemData*> InventoryDatabase::GetAllItems() {
  return Ready().items;
}

InventoryData* InventoryDatabase::GetInventoryByID(int id) {
  return Find(Ready().inventoryById, id);
}
InventoryData* InventoryDatabase::GetInventoryByUniqueID(const Guid& id) {
  return Find(Ready().inventoryByGuid, id);
}
InventoryData* InventoryDatabase::GetInventoryByUniqueID(std::string_view id) {
  auto guid = Guid::Parse(id);
  return guid ? GetInventoryByUniqueID(*guid) : nullptr;
}
InventoryData* InventoryDatabase::GetInventoryByName(std::string_view name) {
  return Find(Ready().inventoryByName, name);
}

InventoryItemData* InventoryDatabase::GetItemByID(int id) {
  return Find(Ready().byId, id);
}
InventoryItemData* InventoryDatabase::GetItemByUniqueID(const Guid& id) {
  return Find(Ready().byGuid, id);
}
InventoryItemData* InventoryDatabase::GetItemByUniqueID(std::string_view id) {
  auto guid = Guid::Parse(id);
  return guid ? GetItemByUniqueID(*guid) : nullptr;
}
std::vector<InventoryItemData*> InventoryDatabase::GetItemsByName(std::string_view name) {
  return Find(Ready().byName, name);
}
InventoryItemData* InventoryDatabase::GetItemByName(std::string_view name) {
  // Of several items, the one in the earliest inventory wins, then the lowest ID: with ID 7 in the
  // first inventory and 3 in the second, it is 7.
  return First(GetItemsByName(name));
}
std::vector<InventoryItemData*> InventoryDatabase::GetItemsBySMVariableID(std::string_view id) {
  auto guid = Guid::Parse(id);
  return guid ? Find(Ready().byVariable, *guid) : std::vector<InventoryItemData*>();
}
InventoryItemData* InventoryDatabase::GetItemBySMVariableID(std::string_view id) {
  return First(GetItemsBySMVariableID(id));
}

void InventoryDatabase::InitializeStoredData() {
  for (InventoryItemData* item : GetAllItems()) item->InitializeStoredData();
}

}  // namespace framework
