#pragma once

#include "engine/core/Object.h"
#include "screens/catalogs/ProductsCatalogView.h"

namespace screens {

// Leaves out what only comes in a package of the shop that isn't on offer now, unless it is owned.
class OnOfferFilter : public engine::Tracked, public ICatalogPreProcessor {
 public:
  std::vector<inn::ICatalogable*> ProcessCatalog(const std::vector<inn::ICatalogable*>& products,
                                                 inn::ProductsCatalogData* catalog) override;
};

}  // namespace screens
