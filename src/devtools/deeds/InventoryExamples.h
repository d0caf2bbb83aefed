#pragma once

#include "framework/inventory/InventoryData.h"

// How a game adds to what is authored of the things that can be owned: derive, and name the class
// as the "$type" of an inventory or of its items.
namespace devtools {

class CustomInventoryDataExample : public framework::InventoryData {
 public:
  bool HasIsNewProperty() const { return hasIsNewProperty; }

 private:
  ENGINE_DESCRIBED(CustomInventoryDataExample);
  bool hasIsNewProperty = false;
};

class ExampleInventoryItemData : public framework::InventoryItemData {};

}  // namespace devtools
