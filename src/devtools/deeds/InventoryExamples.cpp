/*
 * Registers two derived inventory types with their bases, and one flag as a described field.
 */
#include "devtools/deeds/InventoryExamples.h"

namespace devtools {

ENGINE_TYPE(CustomInventoryDataExample) {
  type.Base<framework::InventoryData>();
  ENGINE_FIELDS(hasIsNewProperty);
}
ENGINE_TYPE(ExampleInventoryItemData) {
  type.Base<framework::InventoryItemData>();
}

}  // namespace devtools
