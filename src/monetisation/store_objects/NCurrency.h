#pragma once

#include <string>

#include "framework/save/Guid.h"

namespace framework {
class InventoryItemData;
class VariableBase;
}  // namespace framework

namespace monetisation {

// Where a balance lies: in a variable of the save or in an inventory item.
class NCurrency {
 public:
  NCurrency() = default;
  explicit NCurrency(const framework::VariableBase* variable);
  explicit NCurrency(const framework::InventoryItemData& item);

  // The empty GUID, with a word in the log, for a text that is none.
  const framework::Guid& GetGuid() const;
  const std::string& GetGuidString() const { return guid; }
  bool isVariable() const { return variableSelected; }
  bool isInventoryItem() const { return !variableSelected; }

  // What doesn't exist holds 0 and keeps nothing. Items hold whole numbers: decimals are cut off.
  double GetValue() const;
  void SetValue(double value) const;
  void AddValue(double value) const;

  // "<none>" for what doesn't exist.
  std::string GetName() const;
  // "Collection:Variable" or "Inventory/Item".
  std::string GetFullName() const;

  bool operator==(const NCurrency& other) const {
    return variableSelected == other.variableSelected && guid == other.guid;
  }

  bool variableSelected = false;
  std::string guid;

 private:
  framework::InventoryItemData* Item() const;
  framework::VariableBase* Variable() const;
  mutable framework::Guid Nguid;
};

}  // namespace monetisation
