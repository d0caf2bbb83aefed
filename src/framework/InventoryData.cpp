/*
 * Describes an inventory record to the type system and derives its binary identifier from the
 * authored text.
 */
#include "framework/InventoryData.h"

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
  type.Field("_id", &InventoryData::_id);
  type.Field("_uniqueID", &InventoryData::_uniqueID);
  type.Field("_dataName", &InventoryData::_dataName);
  type.Field("_inventoryType", &InventoryData::_inventoryType);
  // `_guid` isn't a described field, so this hook has to rebuild it from `_uniqueID`.
  type.Loaded<&InventoryData::Prepare>();
}

void InventoryData::Prepare() {
  // Text that doesn't parse gives a default Guid and no error, so records with malformed ids share
  // the same `_guid`.
  _guid = Guid::Parse(_uniqueID).value_or(Guid());
}

}  // namespace framework
