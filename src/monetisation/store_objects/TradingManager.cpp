/*
 * Holds the trading catalog and the list of stores in one shared state, and answers lookups from
 * it. Requests for stores load both once; requests for the catalog load again for as long as there
 * is none. Ids of products and services are left to the catalog, while a store's index is just its
 * position in the loaded list.
 */
#include "monetisation/store_objects/TradingManager.h"

#include "engine/core/AssetStore.h"
#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"

namespace monetisation {

namespace {

struct Trading {
  bool loaded = false;
  engine::Ref<TradingObject> catalog;
  std::vector<NStoreObject*> stores;

  void Load() {
    // Set before the outcome is known, so a missing catalog doesn't make Stores() load again.
    loaded = true;
    catalog = engine::Assets::Load<TradingObject>("Stores/Trading");
    stores = engine::Assets::LoadAll<NStoreObject>("Stores/");
    if (!catalog) engine::Log::Error("The trading file don't exist!");
  }
};

const std::vector<NStoreObject*>& Stores() {
  auto& trading = engine::State<Trading>();
  if (!trading.loaded) trading.Load();
  return trading.stores;
}

}  // namespace

TradingObject* TradingManager::tradingObject() {
  auto& trading = engine::State<Trading>();
  if (!trading.catalog) trading.Load();
  return trading.catalog;
}

void TradingManager::SetTradingObject(TradingObject* catalog) {
  // Loads first, because a later first call of Stores() would otherwise load and replace the
  // catalog set here.
  Stores();
  engine::State<Trading>().catalog = catalog;
}

void TradingManager::InitializeTrading() {
  engine::State<Trading>().Load();
}

int TradingManager::GetProductIndex(const ProductObject& product) {
  TradingObject* catalog = tradingObject();
  return catalog ? catalog->GetProductIndex(product) : -1;
}

int TradingManager::GetServiceIndex(const ServiceObject& service) {
  TradingObject* catalog = tradingObject();
  return catalog ? catalog->GetServiceIndex(service) : -1;
}

const std::vector<NCurrency>& TradingManager::GetDefaultCurrencies() {
  // Static, since the returned reference must outlive the call.
  static const std::vector<NCurrency> kNone;
  TradingObject* catalog = tradingObject();
  return catalog ? catalog->defualtCurrencies : kNone;
}

NStoreObject* TradingManager::GetStore(int index) {
  const auto& stores = Stores();
  bool exists = index >= 0 && static_cast<size_t>(index) < stores.size();
  return exists ? stores[static_cast<size_t>(index)] : nullptr;
}

// An unknown name arrives as -1, which the range check turns into none.
NStoreObject* TradingManager::GetStore(std::string_view name) {
  return GetStore(GetStoreIndex(name));
}

int TradingManager::GetStoreIndex(std::string_view name) {
  const auto& stores = Stores();
  auto found = std::ranges::find(stores, name, &NStoreObject::storeName);
  return found == stores.end() ? -1 : static_cast<int>(found - stores.begin());
}

}  // namespace monetisation
