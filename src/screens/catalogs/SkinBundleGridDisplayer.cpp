/*
 * Splits a bundle's skins by zone and gives each zone's list to the grid at the same position;
 * products that are not bundles are ignored.
 */
#include "screens/catalogs/SkinBundleGridDisplayer.h"

#include <algorithm>

#include "inn/catalog/FurnitureSkinBundle.h"
#include "screens/catalogs/ProductsCatalogView.h"
#include "toolkit/widgets/CustomGrid.h"

namespace screens {

ENGINE_TYPE(SkinBundleGridDisplayer) {
  type.Base<ItemPropertyDisplayer>();
  ENGINE_FIELDS(_catalogs);
}

void SkinBundleGridDisplayer::DisplayProperty(inn::ICatalogable* product) {
  auto* bundle = dynamic_cast<inn::FurnitureSkinBundle*>(product);
  if (!bundle) return;
  auto zones = bundle->SkinsIndexedByZone();
  // The shorter list sets the limit: with four grids and three zones, the fourth grid is left
  // untouched.
  for (size_t i = 0; i < std::min(_catalogs.size(), zones.size()); ++i) {
    _catalogs[i]->SetCatalog(zones[i].second);
    if (_catalogs[i]->Grid()) _catalogs[i]->Grid()->SetMessageAfterColumn(0);
  }
}

}  // namespace screens
