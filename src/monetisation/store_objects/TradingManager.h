#pragma once

#include <string_view>
#include <vector>

#include "monetisation/store_objects/NStoreObject.h"

namespace monetisation {

// The trading catalog, assets/data/Stores/Trading.json, and the stores beside it. They load on
// first use.
class TradingManager {
 public:
  // None, with an error, while the catalog is missing.
  static TradingObject* tradingObject();
  static void SetTradingObject(TradingObject* catalog);
  // Loads the catalog and the stores anew.
  static void InitializeTrading();

  // -1 for one that is not in the catalog.
  static int GetProductIndex(const ProductObject& product);
  static int GetServiceIndex(const ServiceObject& service);
  static const std::vector<NCurrency>& GetDefaultCurrencies();

  // None for a store that does not exist. Of several with one name, the first.
  static NStoreObject* GetStore(int index);
  static NStoreObject* GetStore(std::string_view name);
  // -1 for an unknown name.
  static int GetStoreIndex(std::string_view name);
};

}  // namespace monetisation
