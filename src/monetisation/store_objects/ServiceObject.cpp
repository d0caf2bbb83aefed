/*
 * Turns the class and assembly names stored in a service into a handler object and passes the
 * purchase to it. The handler is made for a single call and dropped afterwards, so it keeps
 * nothing of its own between purchases. The service's id isn't stored here but asked from the
 * trading catalog.
 */
#include "monetisation/store_objects/ServiceObject.h"

#include "engine/graphics/Sprite.h"
#include "monetisation/store_objects/OnTrade.h"
#include "monetisation/store_objects/TradingManager.h"
#include "toolkit/core/AppDomainExtensions.h"

namespace monetisation {

ENGINE_TYPE(ServiceObject) {
  type.Base<GenericObject>();
  ENGINE_FIELDS(name, sprite, classToExcecute, assemblyOfClass);
}

engine::Sprite* ServiceObject::Picture() const {
  return sprite;
}

// The catalog compares addresses, so a copy of a listed service gets -1.
int ServiceObject::index() const {
  return TradingManager::GetServiceIndex(*this);
}

engine::Owned<OnTrade> ServiceObject::MakeHandler() const {
  engine::Owned<OnTrade> handler;
  auto assembly = toolkit::AppDomainExtensions::GetAssemblyByName(assemblyOfClass);
  const engine::TypeInfo* type = assembly ? assembly->GetType(classToExcecute) : nullptr;
  if (type) engine::ValueTypeOf<decltype(handler)>()->setOwned(&handler, type);
  return handler;
}

void ServiceObject::excecuteBuyClass(const NStoreObject& store, std::span<const double> costs,
                                     std::span<const NCurrency> currencies) const {
  if (!HasHandler()) return;
  if (auto handler = MakeHandler()) handler->OnBuyService(*this, store, costs, currencies);
}

}  // namespace monetisation
