#include "inn/catalog/BurrowellInventoryDataFurnitureType.h"

namespace inn {

ENGINE_TYPE(BurrowellInventoryDataFurnitureType) {
  type.Base<framework::InventoryItemData>();
  type.Field("_currentSkinId", &BurrowellInventoryDataFurnitureType::_currentSkinId);
}

}  // namespace inn
