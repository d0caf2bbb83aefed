/*
 * Describes the catalog's types to the engine, finds the ids of products and services, and runs
 * the purchase of a service by creating its handler class from names in the data.
 */
#include "monetisation/TradingObject.h"

#include <memory>

#include "framework/inventory/OnTrade.h"
#include "toolkit/core/AppDomainExtensions.h"

namespace monetisation {

ENGINE_TYPE(NCurrency) {
  ENGINE_FIELDS(variableSelected, guid);
}

ENGINE_TYPE(ProductObject) {
  ENGINE_FIELDS(itemGUID);
}

ENGINE_TYPE(ServiceObject) {
  ENGINE_FIELDS(name, classToExcecute, assemblyOfClass);
}

ENGINE_TYPE(TradingObject) {
  ENGINE_FIELDS(Products, indexProducts, Services, indexServices, defualtCurrencies);
}

ENGINE_TYPE(NStoreObject) {
  ENGINE_FIELDS(storeName);
}

void ServiceObject::excecuteBuyClass(const NStoreObject& store, std::span<const double> costs,
                                     std::span<const NCurrency> currencies) const {
  auto assembly = toolkit::AppDomainExtensions::GetAssemblyByName(assemblyOfClass);
  const engine::TypeInfo* type = assembly ? assembly->GetType(classToExcecute) : nullptr;
  engine::Owned<framework::OnTrade> handler;
  // The handler is filled only when the type is found and can be held as an OnTrade. It belongs to
  // this call and is gone when the call returns.
  if (type && engine::ValueTypeOf<decltype(handler)>()->setOwned(&handler, type)) {
    handler->OnBuyService(*this, store, costs, currencies);
  }
}

namespace {

// The id beside an element that lies in the list.
template <class T>
int IdOf(const T& element, const std::vector<T>& all, const std::vector<int>& ids) {
  // Stops at the shorter list, so an element without an id beside it gives -1.
  for (size_t i = 0; i < std::min(all.size(), ids.size()); ++i) {
    // Compares addresses, not contents: pass a reference into the list, as an equal copy gives -1.
    // With ids 10, 11 and 12, the third element gives 12.
    if (&all[i] == &element) return ids[i];
  }
  return -1;
}

}  // namespace

int TradingObject::GetProductIndex(const ProductObject& product) const {
  return IdOf(product, Products, indexProducts);
}

int TradingObject::GetServiceIndex(const ServiceObject& service) const {
  return IdOf(service, Services, indexServices);
}

}  // namespace monetisation
