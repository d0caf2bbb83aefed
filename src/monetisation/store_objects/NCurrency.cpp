/*
 * Resolves a currency to the place of its balance and reads, changes or names it there. The flag
 * variableSelected picks the lookup and the parsed GUID is its key; no balance is stored in the
 * object itself. The lookup is repeated on each access, while the parsed GUID is kept.
 */
#include "monetisation/store_objects/NCurrency.h"

#include "engine/platform/Log.h"
#include "engine/platform/Rounding.h"
#include "framework/inventory/InventoryDatabase.h"
#include "framework/save/SaveManager.h"

namespace monetisation {

using framework::SaveManager;

ENGINE_TYPE(NCurrency) {
  ENGINE_FIELDS(variableSelected, guid);
}

namespace {
constexpr const char* kNone = "<none>";
}

NCurrency::NCurrency(const framework::VariableBase* variable) {
  if (!variable) return;
  variableSelected = true;
  guid = variable->StringIdVariable();
}

NCurrency::NCurrency(const framework::InventoryItemData& item) : guid(item.UniqueID()) {}

// The parsed GUID is kept once it isn't empty, so set the text before the first lookup; a later
// change of it isn't noticed. A text that fails to parse is tried, and logged, again on each call.
const framework::Guid& NCurrency::GetGuid() const {
  if (Nguid.IsEmpty()) {
    if (auto parsed = framework::Guid::Parse(guid)) {
      Nguid = *parsed;
    } else {
      engine::Log::Info("\"{}\" isn't a GUID", guid);
    }
  }
  return Nguid;
}

// Item and Variable exclude each other: a missing variable never falls back to an item with the
// same GUID.
framework::InventoryItemData* NCurrency::Item() const {
  return variableSelected ? nullptr : framework::InventoryDatabase::GetItemByUniqueID(GetGuid());
}

framework::VariableBase* NCurrency::Variable() const {
  return variableSelected ? SaveManager::GetPersistentVariableBase(GetGuid()) : nullptr;
}

double NCurrency::GetValue() const {
  if (auto* variable = Variable()) return variable->GetValue<double>();
  auto* item = Item();
  return item ? item->GetAmount() : 0;
}

void NCurrency::SetValue(double value) const {
  if (auto* variable = Variable()) {
    variable->SetValue(value);
  } else if (auto* item = Item()) {
    item->SetAmount(engine::TruncateToInt(value));
  }
}

void NCurrency::AddValue(double value) const {
  // For items the change is cut before adding: 5 and -2.7 give 5 - 2 = 3, where cutting the sum
  // 2.3 would give 2.
  SetValue(GetValue() + (variableSelected ? value : engine::TruncateToInt(value)));
}

std::string NCurrency::GetName() const {
  if (auto* variable = Variable()) return variable->NameVariable();
  auto* item = Item();
  return item ? item->DataName() : kNone;
}

std::string NCurrency::GetFullName() const {
  if (auto* variable = Variable()) return variable->FullPath();
  auto* item = Item();
  auto* inventory = item ? item->ParentInventory() : nullptr;
  return inventory ? inventory->DataName() + "/" + item->DataName() : kNone;
}

}  // namespace monetisation
