/*
 * Registers an inventory's authored fields and its type names with the engine, and turns the ID
 * text into a GUID once the asset is loaded. The items aren't among the fields, as the database
 * fills them in.
 */
#include "framework/inventory/InventoryData.h"

namespace framework {

ENGINE_ENUM(InventoryType, None, Unnamed, FurtnitureData, Room1, Room2, Room3, Room4, Room5, Room6,
            RoomWheel, RoomDecoration, ReceptionDock, ReceptionDesk, ReceptionCounter,
            ReceptionWallDecoration, ReceptionDoor, Theme, Zones, Managers, NormalGuests,
            UnwantedGuests, SpecialGuests, Boat, RoomService, CafeTable, CafeSignAndWindow,
            CafeCounter, CafeExterior, CafeBalconyDecorations, CafeCeilingDecoration,
            CafeInsideDecoration, CafeTheme, FoodService, GuideTodoTasks, PersistentStats,
            FishingSlots, FishingRod, FishingFrames, FishingFishSmall, FishingFishMedium,
            FishingFishBig, FishingPondSign, FishingPondTheme);

ENGINE_TYPE(InventoryData) {
  ENGINE_FIELDS(_id, _uniqueID, _dataName, _inventoryType);
  type.Loaded<&InventoryData::Prepare>();
}

void InventoryData::Prepare() {
  // Text that is no GUID gives the default one instead of failing the load.
  _guid = Guid::Parse(_uniqueID).value_or(Guid());
}

}  // namespace framework
