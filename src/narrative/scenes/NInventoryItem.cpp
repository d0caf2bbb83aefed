/*
 * Describes story items and price changes to the engine, and tells which items can be held just
 * once.
 */
#include "narrative/scenes/NInventoryItem.h"

#include <cmath>

namespace narrative {

bool NInventoryItem::isUnique() const {
  // A limit of 1.9 counts as 1. Truncating without a conversion to int keeps an infinite limit
  // valid: it stays infinite, hence not unique.
  return std::trunc(topLimit) == 1;
}

ENGINE_TYPE(NBaseItem) {
  type.Base<engine::DataAsset>();
  ENGINE_FIELDS(itemId, inventoryType);
}
ENGINE_TYPE(NInventoryItem) {
  type.Base<NBaseItem>();
  ENGINE_FIELDS(consumable, sellable, topLimit, reStockable, baseCost);
}
ENGINE_TYPE(NEconomyModifer) {
  type.Base<engine::DataAsset>();
  ENGINE_FIELDS(priceAdditive, sellPriceAdditive, buyPriceAdditive, itemId, priceMultiply);
}

}  // namespace narrative
