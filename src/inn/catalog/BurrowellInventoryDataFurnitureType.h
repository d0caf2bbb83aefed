#pragma once

#include <string>

#include "framework/inventory/InventoryItemData.h"

namespace inn {

// An inventory item that carries the id of a skin. The current skin that counts is the one which
// the furniture item itself saves.
class BurrowellInventoryDataFurnitureType : public framework::InventoryItemData {
 public:
  const std::string& CurrentSkinId() const { return _currentSkinId; }
  void SetCurrentSkinId(const std::string& id) { _currentSkinId = id; }

 private:
  ENGINE_DESCRIBED(BurrowellInventoryDataFurnitureType);
  std::string _currentSkinId;
};

}  // namespace inn
