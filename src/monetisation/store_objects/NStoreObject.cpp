/*
 * Answers what a store sells, at what price and whether it is on offer, and carries out purchases.
 * Ids from the store's lists are looked up in the shared trading catalog, and an id's place in its
 * list also picks its container of rules. Prices and offers both go through StoreRule, which tries
 * the thing's rules in this store and then the store's general ones; with neither, the object
 * decides. A purchase checks membership, delivery and balances before it changes anything, then
 * reports the event, takes the payment, delivers and asks for a save.
 */
#include "monetisation/store_objects/NStoreObject.h"

#include <algorithm>
#include <limits>

#include "engine/platform/Log.h"
#include "framework/inventory/InventoryDatabase.h"
#include "framework/save/SaveManager.h"
#include "framework/time/NTimeManager.h"
#include "monetisation/store_objects/OnTrade.h"
#include "monetisation/store_objects/TradingManager.h"
#include "online/FirebaseManager.h"
#include "online/TNAnalyticsAdapter.h"

namespace monetisation {

using online::TNAnalyticsAdapter;
namespace Log = engine::Log;
using engine::DateTime;
using framework::InventoryItemData;
using framework::NTimeManager;
using online::FirebaseManager;

ENGINE_TYPE(ModifiersContainer) {
  ENGINE_FIELDS(modifiers);
  type.FromList();
}
ENGINE_TYPE(ModifiersList) {
  ENGINE_FIELDS(arrayModifiers);
  type.FromList();
}
// `modifiers` runs parallel to itemIds and `servicesModifiers` to servicesIds, so adding, removing
// or moving an id needs the same change in its rules. `items` isn't listed here; GetAllProducts
// fills it from itemIds.
ENGINE_TYPE(NStoreObject) {
  ENGINE_FIELDS(idStore, storeName, storeModifier, minNumberOfCheapItems, numberOfShowedItems,
                restockTimeInSeconds, itemIds, servicesIds, modifiers, servicesModifiers);
}

namespace {

// An empty one while the catalog is missing.
const TradingObject& Catalog() {
  struct Missing {
    TradingObject catalog;
  };
  const TradingObject* catalog = TradingManager::tradingObject();
  return catalog ? *catalog : engine::State<Missing>().catalog;
}

// A product whose item can't be found counts as none owned; a caller that must tell the two apart
// asks for the item first.
int AmountOf(const ProductObject& product) {
  InventoryItemData* item = product.GetInventoryItem();
  return item ? item->GetAmount() : 0;
}

}  // namespace

// --- Lists ---------------------------------------------------------------------------------------

const std::vector<const ProductObject*>& NStoreObject::GetAllProducts() const {
  // Equal sizes are taken to mean that the list is complete. While the catalog lacks an id, say 2
  // of 3 are found, the list is built again on each call and picks up products that appear later.
  if (items.size() == itemIds.size()) return items;
  items.clear();
  for (int id : itemIds) {
    if (const ProductObject* product = GetProduct(id)) items.push_back(product);
  }
  return items;
}

std::vector<const ServiceObject*> NStoreObject::GetAllServices() const {
  std::vector<const ServiceObject*> services;
  for (int id : servicesIds) {
    if (const ServiceObject* service = GetService(id)) services.push_back(service);
  }
  return services;
}

std::vector<InventoryItemData*> NStoreObject::GetAllInventoryItems() const {
  std::vector<InventoryItemData*> found;
  for (const ProductObject* product : GetAllProducts()) {
    if (InventoryItemData* item = product->GetInventoryItem()) found.push_back(item);
  }
  return found;
}

std::vector<const ProductObject*> NStoreObject::GetUnlockedProducts() const {
  std::vector<const ProductObject*> owned = GetAllProducts();
  // Works on a copy, so the cached list stays whole. Products without an item drop out too.
  std::erase_if(owned, [](const ProductObject* product) { return AmountOf(*product) == 0; });
  return owned;
}

std::vector<const ProductObject*> NStoreObject::GetAvailableProducts(DateTime date) const {
  std::vector<const ProductObject*> offered = GetAllProducts();
  std::erase_if(offered, [&](const ProductObject* product) {
    // The missing item needs its own test, because AmountOf gives 0 for it and it would pass as
    // not owned yet.
    return !product->GetInventoryItem() || AmountOf(*product) > 0 || !IsOffered(*product, date);
  });
  return offered;
}

std::vector<const ServiceObject*> NStoreObject::GetAvailableServices(DateTime date) const {
  std::vector<const ServiceObject*> offered = GetAllServices();
  std::erase_if(offered, [&](const ServiceObject* service) { return !IsOffered(*service, date); });
  return offered;
}

// --- Lookups -------------------------------------------------------------------------------------

const ProductObject* NStoreObject::GetProduct(int index) const {
  return Catalog().GetProduct(index);
}
const ServiceObject* NStoreObject::GetService(int index) const {
  return Catalog().GetService(index);
}
const ProductObject* NStoreObject::GetProductByName(std::string_view name) const {
  return Catalog().GetProductByName(name);
}
const ServiceObject* NStoreObject::GetServiceByName(std::string_view name) const {
  return Catalog().GetServiceByName(name);
}
const ProductObject* NStoreObject::GetProductByInventoryID(int type, int id, int& index) const {
  return Catalog().GetProductByInventoryID(type, id, &index);
}
const ProductObject* NStoreObject::GetProductByGUID(const framework::Guid& item, int& index) const {
  return Catalog().GetProductByGUID(item, &index);
}
const ProductObject* NStoreObject::GetProductByGUID(std::string_view item, int& index) const {
  // Set before parsing so that the caller finds -1 after a malformed text too.
  index = -1;
  auto guid = framework::Guid::Parse(item);
  if (guid) return GetProductByGUID(*guid, index);
  Log::Error("The ItemId is not a valid Guid");
  return nullptr;
}
const ProductObject* NStoreObject::GetProductBySMGUID(const framework::Guid& variable) const {
  return Catalog().GetProductBySMGUID(variable);
}
const ProductObject* NStoreObject::GetProductByInventoryItem(const InventoryItemData& item) const {
  return Catalog().GetProductByGUID(item.UniqueGUID());
}

InventoryItemData* NStoreObject::GetInventoryItem(int index) const {
  const ProductObject* product = GetProduct(index);
  return product ? product->GetInventoryItem() : nullptr;
}

int NStoreObject::GetInventoryType(int index) const {
  const ProductObject* product = GetProduct(index);
  const framework::InventoryData* inventory = product ? product->inventoryType() : nullptr;
  return inventory ? inventory->ID() : -1;
}

std::string NStoreObject::StorePref() const {
  return "StoreReload_" + engine::ToText(idStore);
}

// --- Rules ---------------------------------------------------------------------------------------

int NStoreObject::GetInternalIndex(const GenericObject& object) const {
  // Products and services have separate lists, so the object's type picks one. With itemIds 7, 3,
  // 9 a product of index 3 gives 1; a repeated id gives its first place.
  const auto& ids = dynamic_cast<const ProductObject*>(&object) ? itemIds : servicesIds;
  auto place = std::ranges::find(ids, object.index());
  return place == ids.end() ? -1 : static_cast<int>(place - ids.begin());
}

const ModifiersList& NStoreObject::GetVaultOfModifiers(const GenericObject& object) const {
  return dynamic_cast<const ProductObject*>(&object) ? modifiers : servicesModifiers;
}

int NStoreObject::EvaluateModifiers(const GenericObject& object, DateTime date) const {
  const auto& containers = GetVaultOfModifiers(object).arrayModifiers;
  // For an object that the store doesn't sell, -1 becomes the largest size_t and fails the test
  // below, as does an id with no container. Either way the result is -1, which sends StoreRule on
  // to the general rules.
  auto place = static_cast<size_t>(GetInternalIndex(object));
  return place < containers.size() ? LastApplying(containers[place].modifiers, date) : -1;
}

int NStoreObject::Evaluate(int index, DateTime date, bool isItem) const {
  const GenericObject* object = Catalog().Find(index, isItem);
  return object ? EvaluateModifiers(*object, date) : -1;
}

const NEconomyModifier* NStoreObject::StoreRule(const GenericObject& object, DateTime date) const {
  if (int own = EvaluateModifiers(object, date); own >= 0) {
    // `own` counts within one container, so the object's place is needed again to reach that
    // container. EvaluateModifiers has already shown the place to be in range.
    auto place = static_cast<size_t>(GetInternalIndex(object));
    return &GetVaultOfModifiers(object).arrayModifiers[place].modifiers[static_cast<size_t>(own)];
  }
  int general = EvaluateStoreModifier(date);
  // Null means that this store has no rule for the date, and callers then ask the object itself.
  return general < 0 ? nullptr : &storeModifier[static_cast<size_t>(general)];
}

const NEconomyModifier* NStoreObject::GetModifier(const GenericObject& object,
                                                  DateTime date) const {
  const NEconomyModifier* rule = StoreRule(object, date);
  return rule ? rule : object.GetModifier(date);
}

const NEconomyModifier* NStoreObject::GetModifier(int index, DateTime date, bool isItem) const {
  const GenericObject* object = Catalog().Find(index, isItem);
  return object ? GetModifier(*object, date) : nullptr;
}

std::vector<double> NStoreObject::GetPrice(const GenericObject& object, DateTime date) const {
  if (const NEconomyModifier* rule = StoreRule(object, date)) {
    // A rule that withholds the thing doesn't price it: the base costs come back, so there is a
    // price even for what isn't on offer. The object's own modifiers aren't asked once a store
    // rule applies.
    return rule->available ? rule->GetPrices(object.costAmmounts) : object.costAmmounts;
  }
  return object.isAvailable(date) ? object.GetPurchasePrices(date) : object.costAmmounts;
}

std::vector<double> NStoreObject::getPrice(int index, DateTime date, bool isItem) const {
  const GenericObject* object = Catalog().Find(index, isItem);
  return object ? GetPrice(*object, date) : std::vector<double>();
}

bool NStoreObject::IsOffered(const GenericObject& object, DateTime date) const {
  const NEconomyModifier* rule = StoreRule(object, date);
  // The store rule wins both ways: it can offer what the object's own rules withhold, and withhold
  // what they offer.
  return rule ? rule->available : object.isAvailable(date);
}

bool NStoreObject::IsAvailable(const GenericObject& object, DateTime date) const {
  // The object's `available` flag comes on top of the rules, so no store rule can make a thing
  // available while it is off.
  return object.available && IsOffered(object, date);
}

bool NStoreObject::IsAvailable(int index, DateTime date, bool isItem) const {
  const GenericObject* object = Catalog().Find(index, isItem);
  return object && IsAvailable(*object, date);
}

// --- Purchases -----------------------------------------------------------------------------------

bool NStoreObject::TryBuy(const GenericObject& object, int quantity) {
  if (auto* service = dynamic_cast<const ServiceObject*>(&object)) {
    return buyService(*service, quantity);
  }
  auto* product = dynamic_cast<const ProductObject*>(&object);
  return product && buyProduct(*product, quantity);
}

// Only computes; the caller writes the balances. `price` comes back as the amounts for one unit,
// which the purchase then reports.
std::optional<std::vector<double>> NStoreObject::BalancesAfter(const GenericObject& object,
                                                               std::vector<double>& price,
                                                               int quantity) const {
  price = GetPrice(object, NTimeManager::CurrentTime());
  std::vector<double> balances = object.CurrencyValues();
  // Fewer prices than currencies are allowed, and the remaining balances stay as they are.
  // Requiring one price also lets the callers read the first.
  if (price.empty() || price.size() > balances.size()) {
    Log::Error("{} has {} prices for {} currencies", object.Name(), price.size(), balances.size());
    return std::nullopt;
  }
  for (size_t i = 0; i < price.size(); ++i) {
    price[i] = std::max(price[i], 0.0);  // nobody is paid for buying
    // One currency that falls short refuses the whole purchase. At a price of 30 and a quantity of
    // 3, a balance of 100 becomes 10, while 80 would become -10 and gives none.
    balances[i] -= price[i] * quantity;
    if (balances[i] < 0) return std::nullopt;
  }
  return balances;
}

bool NStoreObject::buyProduct(const ProductObject& product, int quantity) {
  if (GetInternalIndex(product) < 0) {
    Log::Error("The product {} dont exist in this store ({})", product.index(), storeName);
    return false;
  }
  InventoryItemData* item = product.GetInventoryItem();
  if (!item) {
    Log::Error("The product {} of {} has no item", product.index(), storeName);
    return false;
  }
  int most = item->HasUnlimitedAmount() ? std::numeric_limits<int>::max() : item->TopAmount();
  // Subtracting the owned amount from the limit avoids the overflow that adding the quantity could
  // cause. With a limit of 10 and 8 owned, 2 can be bought but not 3. A quantity below 1 must stop
  // here, since a negative one would raise the balances.
  if (quantity < 1 || quantity > most - item->GetAmount()) return false;
  std::vector<double> price;
  auto balances = BalancesAfter(product, price, quantity);
  if (!balances) return false;

  // Read and reported before the balances are written, so the event carries the money from before
  // the purchase, and TotalItems doesn't yet count a product bought for the first time.
  double money = product.CurrencyValues().front();
  FirebaseManager::SendEvents(
      "ItemBrought", {{"ItemBrought", product.Name()}, {"Price", price[0]}, {"Money", money}});
  TNAnalyticsAdapter::SendEvent("ItemBrought",
                                {{"Name", product.Name()},
                                 {"Price", price[0]},
                                 {"TotalItems", static_cast<int64_t>(GetUnlockedProducts().size())},
                                 {"IdStore", int64_t{idStore}},
                                 {"StoreName", storeName}});
  product.SetCurrencyValues(*balances);
  item->SetAmount(item->GetAmount() + quantity);
  framework::SaveManager::SaveThisFrame();
  return true;
}

bool NStoreObject::buyProduct(int index, int quantity) {
  const ProductObject* product = GetProduct(index);
  if (product) return buyProduct(*product, quantity);
  Log::Error("The product {} dont exist in this store ({})", index, storeName);
  return false;
}

bool NStoreObject::buyService(const ServiceObject& service, int quantity) {
  if (GetInternalIndex(service) < 0) {
    Log::Error("The service {} dont exist in this store ({})", service.index(), storeName);
    return false;
  }
  // Makes sure that a handler can be made before any money is taken, because excecuteBuyClass runs
  // only after payment. A service that has none is let through.
  if (service.HasHandler() && !service.MakeHandler()) {
    Log::Error("Nothing carries out the service {}: {} of {}", service.name,
               service.classToExcecute, service.assemblyOfClass);
    return false;
  }
  if (quantity < 1) return false;
  std::vector<double> costs;
  auto balances = BalancesAfter(service, costs, quantity);
  if (!balances) return false;

  double money = service.CurrencyValues().front();
  FirebaseManager::SendEvents(
      "ServiceBrought", {{"ServiceBrought", service.name}, {"Price", costs[0]}, {"Money", money}});
  // Written before the handler runs; the other way round, these balances would overwrite any
  // currency that the handler grants. `costs` holds the prices of one unit.
  service.SetCurrencyValues(*balances);
  service.excecuteBuyClass(*this, costs, service.Currencies());
  framework::SaveManager::SaveThisFrame();
  return true;
}

bool NStoreObject::buyService(int index, int quantity) {
  const ServiceObject* service = GetService(index);
  if (service) return buyService(*service, quantity);
  Log::Error("The service {} dont exist in this store ({})", index, storeName);
  return false;
}

}  // namespace monetisation
