#pragma once

#include "framework/inventory/InventoryData.h"

// How the things of a story are kept and traded.
namespace narrative {

class NBaseItem : public engine::DataAsset {
 public:
  int itemId = 0;
  framework::InventoryType inventoryType = framework::InventoryType::None;
};

class NInventoryItem final : public NBaseItem {
 public:
  // Nobody has more than one of it.
  bool isUnique() const;

  bool consumable = true;
  bool sellable = true;
  float topLimit = 1;  // may be infinite
  bool reStockable = true;
  int baseCost = 1;
};

// What changes an item's prices.
class NEconomyModifer final : public engine::DataAsset {
 public:
  bool priceAdditive = false;
  int sellPriceAdditive = 0;
  int buyPriceAdditive = 0;
  int itemId = 0;
  float priceMultiply = 0;
};

}  // namespace narrative
