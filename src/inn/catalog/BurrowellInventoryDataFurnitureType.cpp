/*
 * Describes the skin id as this item's one field beyond its base's.
 */
#include "inn/catalog/BurrowellInventoryDataFurnitureType.h"

namespace inn {

ENGINE_TYPE(BurrowellInventoryDataFurnitureType) {
  type.Base<framework::InventoryItemData>();
  ENGINE_FIELDS(_currentSkinId);
}

}  // namespace inn
