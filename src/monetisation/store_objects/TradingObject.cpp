/*
 * Answers lookups over two pairs of parallel lists, in which an element and its id share a
 * position. Searches by id or element go through the lists themselves, while searches by inventory
 * item use a map from the item's place to the product's position. Prices come from the objects,
 * and currencies fall back to the catalog's defaults. The pointers handed out lead into the lists,
 * so they hold only until a list is resized or replaced.
 */
#include "monetisation/store_objects/TradingObject.h"

#include "engine/platform/Log.h"
#include "framework/inventory/InventoryDatabase.h"
#include "monetisation/store_objects/NStoreObject.h"

namespace monetisation {

using framework::InventoryDatabase;
using framework::InventoryItemData;

ENGINE_TYPE(TradingObject) {
  ENGINE_FIELDS(version, Products, indexProducts, Services, indexServices, defualtCurrencies);
}

namespace {

// With the ids {5, 8}, id 8 is found at place 1 and gives all[1]. An unknown id gives place 2,
// which fails the size test. Taking the smaller size also covers lists of unequal length, and of
// two equal ids the first counts.
template <class T>
const T* At(const std::vector<T>& all, const std::vector<int>& ids, int id) {
  auto place = static_cast<size_t>(std::ranges::find(ids, id) - ids.begin());
  return place < std::min(all.size(), ids.size()) ? &all[place] : nullptr;
}

// The id beside an element that lies in the list.
template <class T>
int IdOf(const T* element, const std::vector<T>& all, const std::vector<int>& ids) {
  // Compares addresses, not contents, so nullptr or a copy matches nothing and ends in -1.
  for (size_t i = 0; i < std::min(all.size(), ids.size()); ++i) {
    if (&all[i] == element) return ids[i];
  }
  return -1;
}

// An element that matches but has no id beside it is still returned, with -1 written to `id`.
// Callers that don't need the id pass nullptr.
template <class T, class Match>
const T* First(const std::vector<T>& all, const std::vector<int>& ids, int* id, Match matches) {
  auto found = std::ranges::find_if(all, matches);
  const T* element = found == all.end() ? nullptr : &*found;
  if (id) *id = IdOf(element, all, ids);
  return element;
}

template <class T>
std::vector<const T*> Available(const std::vector<T>& all, engine::DateTime date) {
  std::vector<const T*> available;
  for (const T& each : all) {
    if (each.isAvailable(date)) available.push_back(&each);
  }
  return available;
}

}  // namespace

const ProductObject* TradingObject::GetProduct(int index) const {
  return At(Products, indexProducts, index);
}

const ServiceObject* TradingObject::GetService(int index) const {
  return At(Services, indexServices, index);
}

const GenericObject* TradingObject::Find(int index, bool isProduct) const {
  if (isProduct) return GetProduct(index);
  return GetService(index);
}

int TradingObject::GetProductIndex(const ProductObject& product) const {
  return IdOf(&product, Products, indexProducts);
}

int TradingObject::GetServiceIndex(const ServiceObject& service) const {
  return IdOf(&service, Services, indexServices);
}

// Runs once: the flag is set before the work, so products added or moved later aren't picked up.
// Products without an item or an inventory are left out of the map.
void TradingObject::IndexAllProducts() const {
  if (std::exchange(productsIndexed, true)) return;
  for (size_t i = 0; i < Products.size(); ++i) {
    InventoryItemData* item = Products[i].GetInventoryItem();
    auto* inventory = item ? item->ParentInventory() : nullptr;
    if (!inventory) continue;
    // emplace keeps the entry already there, so of two products for one item the first is found
    // and the other only logged. The stored value is the position in Products, not the catalog id.
    if (!idToIndex.emplace(std::pair(inventory->ID(), item->ID()), i).second) {
      engine::Log::Error("{} is in the trading catalog twice", item->DataName());
    }
  }
}

const ProductObject* TradingObject::GetProductByInventoryID(int type, int id, int* index) const {
  IndexAllProducts();
  auto found = idToIndex.find({type, id});
  const ProductObject* product = found == idToIndex.end() ? nullptr : &Products[found->second];
  // Turns the position back into an id: position 1 with the ids {5, 8} writes 8, and no product
  // writes -1.
  if (index) *index = IdOf(product, Products, indexProducts);
  return product;
}

const ProductObject* TradingObject::GetProductByGUID(const framework::Guid& guid,
                                                     int* index) const {
  InventoryItemData* item = InventoryDatabase::GetItemByUniqueID(guid);
  auto* inventory = item ? item->ParentInventory() : nullptr;
  // Written here because without an inventory the call below, which would set it, is not made.
  if (index) *index = -1;
  return inventory ? GetProductByInventoryID(inventory->ID(), item->ID(), index) : nullptr;
}

// Goes from the variable to its item, then by the item's GUID to its inventory place and the
// product there.
const ProductObject* TradingObject::GetProductBySMGUID(const framework::Guid& variable) const {
  InventoryItemData* item = InventoryDatabase::GetItemBySMVariableID(variable.ToText());
  return item ? GetProductByGUID(item->UniqueGUID()) : nullptr;
}

// Compares the item's DataName, not the product's Name(), and resolves the items one by one until
// one matches.
const ProductObject* TradingObject::GetProductByName(std::string_view name, int* index) const {
  return First(Products, indexProducts, index, [&](const ProductObject& product) {
    InventoryItemData* item = product.GetInventoryItem();
    return item && item->DataName() == name;
  });
}

const ServiceObject* TradingObject::GetServiceByName(std::string_view name, int* index) const {
  return First(Services, indexServices, index,
               [&](const ServiceObject& service) { return service.name == name; });
}

std::string TradingObject::defualtCurrency() const {
  return defualtCurrencies.empty() ? "" : defualtCurrencies.front().guid;
}

// Gives a single currency: the object's first, if it doesn't use the defaults and that GUID isn't
// empty, otherwise the catalog's first. An unknown index also ends at the default, and without
// defaults the result is an empty GUID.
framework::Guid TradingObject::GetCurrency(int index, bool isProduct) const {
  const GenericObject* object = Find(index, isProduct);
  if (object && !object->defaultCurrency && !object->costCurrencies.empty()) {
    const framework::Guid& own = object->costCurrencies.front().GetGuid();
    if (!own.IsEmpty()) return own;
  }
  return defualtCurrencies.empty() ? framework::Guid() : defualtCurrencies.front().GetGuid();
}

// Unlike GetCurrency, this returns an object's own list even when it is empty. Null gives the
// defaults.
const std::vector<NCurrency>& TradingObject::GetCurrencies(const GenericObject* object) const {
  return object && !object->defaultCurrency ? object->costCurrencies : defualtCurrencies;
}

std::vector<double> TradingObject::GetProductPrice(int index, engine::DateTime date) const {
  const ProductObject* product = GetProduct(index);
  return product ? product->GetPurchasePrices(date) : std::vector<double>();
}

std::vector<double> TradingObject::GetServicePrice(int index, engine::DateTime date) const {
  const ServiceObject* service = GetService(index);
  return service ? service->GetPurchasePrices(date) : std::vector<double>();
}

std::vector<const ProductObject*> TradingObject::GetAvailableProducts(engine::DateTime date) const {
  return Available(Products, date);
}

std::vector<const ServiceObject*> TradingObject::GetAvailableServices(engine::DateTime date) const {
  return Available(Services, date);
}

}  // namespace monetisation
