#pragma once

#include <map>

#include "engine/core/Asset.h"
#include "monetisation/store_objects/ProductObject.h"
#include "monetisation/store_objects/ServiceObject.h"

namespace monetisation {

// All that the stores can sell. Stores name it by the ids that stand at the same position. Lookups
// give none, or -1 for an id.
class TradingObject : public engine::DataAsset {
 public:
  const ProductObject* GetProduct(int index) const;
  const ServiceObject* GetService(int index) const;
  // For one that lies in this catalog.
  int GetProductIndex(const ProductObject& product) const;
  int GetServiceIndex(const ServiceObject& service) const;

  // Products are found by their items' places from the first such lookup on.
  void IndexAllProducts() const;
  const ProductObject* GetProductByInventoryID(int type, int id, int* index = nullptr) const;
  const ProductObject* GetProductByGUID(const framework::Guid& item, int* index = nullptr) const;
  const ProductObject* GetProductBySMGUID(const framework::Guid& variable) const;
  const ProductObject* GetProductByName(std::string_view name, int* index = nullptr) const;
  const ServiceObject* GetServiceByName(std::string_view name, int* index = nullptr) const;

  std::string defualtCurrency() const;
  template <class Wanted>
  int findCurrency(const Wanted& wanted) const {
    return FindCurrency(defualtCurrencies, wanted);
  }
  framework::Guid GetCurrency(int index, bool isProduct) const;
  const std::vector<NCurrency>& GetCurrencies(const GenericObject* object) const;
  const std::vector<NCurrency>& GetCurrencies(int index, bool isProduct) const {
    return GetCurrencies(Find(index, isProduct));
  }

  std::vector<double> GetPrice(const NStoreObject& store, const GenericObject& object,
                               engine::DateTime date) const {
    return object.GetPurchasePrices(store, date);
  }
  std::vector<double> GetPrice(const GenericObject& object, engine::DateTime date) const {
    return object.GetPurchasePrices(date);
  }
  // Empty for an unknown id.
  std::vector<double> GetProductPrice(int index, engine::DateTime date) const;
  std::vector<double> GetServicePrice(int index, engine::DateTime date) const;
  std::vector<const ProductObject*> GetAvailableProducts(engine::DateTime date) const;
  std::vector<const ServiceObject*> GetAvailableServices(engine::DateTime date) const;

  const GenericObject* Find(int index, bool isProduct) const;

  int version = 1;
  std::vector<ProductObject> Products;
  std::vector<int> indexProducts;
  std::vector<ServiceObject> Services;
  std::vector<int> indexServices;
  std::vector<NCurrency> defualtCurrencies;

 private:
  mutable std::map<std::pair<int, int>, size_t> idToIndex;
  mutable bool productsIndexed = false;
};

struct StoreContryDetection {
  static std::string GetISOStoreCountry() { return "USA"; }
};

}  // namespace monetisation
