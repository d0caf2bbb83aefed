/*
 * Describes an inventory, an asset that groups items under an ID, a GUID, a name and a type. Its
 * own fields come from the asset's data, whereas the item list is filled by InventoryDatabase,
 * which then indexes the inventory by ID, GUID and name.
 */
#pragma once

#include <string>
#include <vector>

#include "framework/inventory/InventoryItemData.h"

namespace framework {

enum class InventoryType {
  None = 0,
  Unnamed = 1,
  FurtnitureData = 2,
  Room1 = 3,
  Room2 = 4,
  Room3 = 5,
  Room4 = 6,
  Room5 = 7,
  Room6 = 8,
  RoomWheel = 9,
  RoomDecoration = 10,
  // The numbers are fixed by hand and 11 is left out, so a value can't be had by counting places
  // in the list.
  ReceptionDock = 12,
  ReceptionDesk = 13,
  ReceptionCounter = 14,
  ReceptionWallDecoration = 15,
  ReceptionDoor = 16,
  Theme = 17,
  Zones = 18,
  Managers = 19,
  NormalGuests = 20,
  UnwantedGuests = 21,
  SpecialGuests = 22,
  Boat = 23,
  RoomService = 24,
  CafeTable = 25,
  CafeSignAndWindow = 26,
  CafeCounter = 27,
  CafeExterior = 28,
  CafeBalconyDecorations = 29,
  CafeCeilingDecoration = 30,
  CafeInsideDecoration = 31,
  CafeTheme = 32,
  FoodService = 33,
  GuideTodoTasks = 34,
  PersistentStats = 35,
  FishingSlots = 36,
  FishingRod = 37,
  FishingFrames = 38,
  FishingFishSmall = 39,
  FishingFishMedium = 40,
  FishingFishBig = 41,
  FishingPondSign = 42,
  FishingPondTheme = 43,
};

// One group of things that can be owned.
class InventoryData : public engine::DataAsset {
 public:
  int ID() const { return _id; }
  const std::string& UniqueID() const { return _uniqueID; }
  const Guid& UniqueGUID() const { return _guid; }
  // Falls back to the asset's name, so an inventory without an authored name can still be found by
  // name.
  const std::string& DataName() const { return _dataName.empty() ? Name() : _dataName; }
  InventoryType Type() const { return _inventoryType; }
  const std::vector<engine::Ref<InventoryItemData>>& Items() const { return _items; }

 private:
  ENGINE_DESCRIBED(InventoryData);
  friend class InventoryDatabase;

  void Prepare();

  int _id = 0;
  std::string _uniqueID;
  std::string _dataName;
  InventoryType _inventoryType = InventoryType::None;
  std::vector<engine::Ref<InventoryItemData>> _items;
  // Parsed from the ID text after loading, so lookups compare GUIDs and not strings.
  Guid _guid;
};

}  // namespace framework
