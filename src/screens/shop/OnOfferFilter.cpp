/*
 * Works on a copy of the catalog's list, keeping its order, and drops each product that can be
 * bundled, isn't owned and has no offer by BadgeRules.
 */
#include "screens/shop/OnOfferFilter.h"

#include "screens/badges/BadgeRules.h"

namespace screens {

ENGINE_TYPE(OnOfferFilter) {}

std::vector<inn::ICatalogable*> OnOfferFilter::ProcessCatalog(
    const std::vector<inn::ICatalogable*>& products, inn::ProductsCatalogData*) {
  std::vector<inn::ICatalogable*> shown = products;
  std::erase_if(shown, [](inn::ICatalogable* product) {
    auto* packed = dynamic_cast<inn::IBundleable*>(product);
    auto* unlockable = dynamic_cast<inn::IUnlockable*>(product);
    // What can't be unlocked counts as not owned.
    bool isOwned = unlockable && unlockable->UnlockData().IsUnlocked();
    return packed && !isOwned && !BadgeRules::IsOnOffer(*packed);
  });
  return shown;
}

}  // namespace screens
