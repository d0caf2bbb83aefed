/*
 * Links a catalog product to its inventory item and sells owned items back for currency. Name,
 * picture, ids and inventory are read through GetInventoryItem on each call, so they follow the
 * item. The link is the GUID text in itemGUID; oldID serves only while that text is empty.
 */
#include "monetisation/store_objects/ProductObject.h"

#include "engine/graphics/Sprite.h"
#include "engine/platform/Rounding.h"
#include "framework/inventory/InventoryDatabase.h"
#include "framework/save/SaveManager.h"
#include "monetisation/store_objects/TradingManager.h"

namespace monetisation {

using framework::InventoryDatabase;

ENGINE_TYPE(ProductObject) {
  type.Base<GenericObject>();
  ENGINE_FIELDS(oldID, itemGUID, defaultSellCurrency, sellAmmounts, sellCurrencies, isRenewable,
                currname);
}

ProductObject::ProductObject(const framework::Guid& item) : itemGUID(item.ToText()) {
  // One zero for each default currency, so that amounts and currencies line up by place.
  costAmmounts.assign(TradingManager::GetDefaultCurrencies().size(), 0);
  sellAmmounts = costAmmounts;
}

ProductObject::ProductObject(int, int item) : ProductObject(framework::Guid()) {
  auto* found = InventoryDatabase::GetItemByID(item);
  // Replaces the text of the empty GUID set by the other constructor. For an unknown item it must
  // be empty, or GetInventoryItem wouldn't turn to oldID.
  itemGUID = found ? found->UniqueID() : "";
}

const framework::Guid& ProductObject::ItemGUID() const {
  // Parsed on first use and then kept; a text that is no GUID is tried again on each call.
  if (_itemGUID.IsEmpty()) _itemGUID = framework::Guid::Parse(itemGUID).value_or(framework::Guid());
  return _itemGUID;
}

framework::InventoryItemData* ProductObject::GetInventoryItem() const {
  if (!itemGUID.empty()) return InventoryDatabase::GetItemByUniqueID(ItemGUID());
  auto* item = InventoryDatabase::GetItemByID(oldID);
  // Stores the GUID found through the old id, so later calls take the first branch.
  if (item) itemGUID = item->UniqueID();
  return item;
}

std::string ProductObject::Name() const {
  if (!currname.empty()) return currname;
  auto* item = GetInventoryItem();
  return item ? item->DataName() : "";
}

engine::Sprite* ProductObject::Picture() const {
  auto* item = GetInventoryItem();
  return item ? item->Icon() : nullptr;
}

int ProductObject::inventoryId() const {
  auto* item = GetInventoryItem();
  return item ? item->ID() : -1;
}

framework::InventoryData* ProductObject::inventoryType() const {
  auto* item = GetInventoryItem();
  return item ? item->ParentInventory() : nullptr;
}

int ProductObject::index() const {
  return TradingManager::GetProductIndex(*this);
}

int ProductObject::sellAmmount() const {
  return sellAmmounts.empty() ? 0 : engine::TruncateToInt(sellAmmounts.front());
}

void ProductObject::SetsellAmmount(double amount) {
  if (sellAmmounts.empty()) sellAmmounts.resize(1);
  sellAmmounts.front() = amount;
}

bool ProductObject::SellItem(int amount) const {
  auto* item = GetInventoryItem();
  // Refusing amounts below 1 also keeps a negative sale from adding items and taking money.
  if (!item || amount < 1 || item->GetAmount() < amount) return false;
  item->SetAmount(item->GetAmount() - amount);
  std::vector<double> balances = CurrencyValues();
  for (size_t i = 0; i < std::min(balances.size(), sellAmmounts.size()); ++i) {
    // With sell amounts 5 and 2, selling 3 adds 15 and 6.
    balances[i] += sellAmmounts[i] * amount;
  }
  SetCurrencyValues(balances);
  framework::SaveManager::SaveThisFrame();
  return true;
}

void ProductObject::InitilizeCurrencies(const framework::VariableBase* currencyVar) {
  GenericObject::InitilizeCurrencies(currencyVar);
  // Must follow the base call so that the copy includes what that call sets up in costCurrencies.
  sellCurrencies = costCurrencies;
}

}  // namespace monetisation
