#pragma once

#include <span>

#include "engine/core/Ref.h"
#include "monetisation/store_objects/NStoreObject.h"

namespace monetisation {

// Base of what happens after a purchase with the game's currencies. The class is described with
// ENGINE_TYPE, and the bought service names it.
class OnTrade : public engine::Tracked {
 public:
  virtual void OnBuyProduct(const ProductObject&, const NStoreObject&,
                            std::span<const double> /*costs*/, std::span<const NCurrency>) {}
  virtual void OnBuyService(const ServiceObject&, const NStoreObject&,
                            std::span<const double> /*costs*/, std::span<const NCurrency>) {}
};

}  // namespace monetisation
