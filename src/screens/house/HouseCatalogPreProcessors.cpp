/*
 * Filters or redirects the products of a catalog before they are shown. The item and wallpaper
 * processors both go through Unlocked, the first with the products it is given, the second with
 * the sub-catalog of the first product. The categories processor hands the whole catalog to the
 * tab controller instead and returns an empty list.
 */
#include "screens/house/HouseCatalogPreProcessors.h"

#include <algorithm>

#include "inn/catalog/ProductsCatalogData.h"

namespace screens {

using Products = std::vector<inn::ICatalogable*>;

ENGINE_TYPE(GridCategoriesCatalogPreProcessor) {
  ENGINE_FIELDS(_tabsController);
}
ENGINE_TYPE(GridItemsCatalogPreProcessor) {}
ENGINE_TYPE(GridWallpaperCatalogPreProcessor) {}

static Products Unlocked(const Products& products) {
  Products owned;
  std::ranges::copy_if(products, std::back_inserter(owned), [](inn::ICatalogable* product) {
    // A product that is not an IUnlockable is dropped too, just like a locked one.
    auto* unlockable = dynamic_cast<inn::IUnlockable*>(product);
    return unlockable && unlockable->UnlockData().IsUnlocked();
  });
  return owned;
}

Products GridCategoriesCatalogPreProcessor::ProcessCatalog(const Products&,
                                                           inn::ProductsCatalogData* catalog) {
  _tabsController->ExternalInitialization(catalog);
  return {};
}

Products GridItemsCatalogPreProcessor::ProcessCatalog(const Products& products,
                                                      inn::ProductsCatalogData*) {
  return Unlocked(products);
}

Products GridWallpaperCatalogPreProcessor::ProcessCatalog(const Products& products,
                                                          inn::ProductsCatalogData*) {
  // front() needs at least one product.
  if (products.empty()) return products;
  return Unlocked(products.front()->SubCatalog());
}

}  // namespace screens
