#pragma once

#include "framework/inventory/InventoryItemData.h"

namespace framework {

// How much of an item the player must own for something.
struct RequiredInventoryItem {
  // `Default`: any amount but none.
  enum class Mode { Default, Equals, GreaterThan, SmallerThan };

  RequiredInventoryItem() = default;
  explicit RequiredInventoryItem(InventoryItemData* item) : itemData(item) {}

  bool Holds() const;

  engine::Ref<InventoryItemData> itemData;
  Mode mode = Mode::Default;
  int quantity = 1;
};

}  // namespace framework
