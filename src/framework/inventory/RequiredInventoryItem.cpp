/*
 * Tests whether the amount of an item meets a condition; without an item the condition doesn't
 * hold.
 */
#include "framework/inventory/RequiredInventoryItem.h"

namespace framework {

ENGINE_ENUM(RequiredInventoryItem::Mode, Default, Equals, GreaterThan, SmallerThan);
ENGINE_TYPE(RequiredInventoryItem) {
  ENGINE_FIELDS(itemData, mode, quantity);
}

bool RequiredInventoryItem::Holds() const {
  if (!itemData) return false;
  int amount = itemData->GetAmount();
  switch (mode) {
    case Mode::Default:
      return itemData->IsUnlocked();
    case Mode::Equals:
      return amount == quantity;
    case Mode::GreaterThan:
      // The quantity itself isn't enough: with 1 asked for, it takes 2.
      return amount > quantity;
    case Mode::SmallerThan:
      return amount < quantity;
  }
  return true;
}

}  // namespace framework
