#pragma once

#include "house_activities/grid/GridSkinData.h"
#include "screens/catalogs/CatalogTabController.h"
#include "screens/catalogs/ProductsCatalogView.h"

namespace screens {

// Shows the catalogs within a catalog as tabs of their own.
class GridCategoriesCatalogPreProcessor : public engine::Tracked, public ICatalogPreProcessor {
 public:
  std::vector<inn::ICatalogable*> ProcessCatalog(const std::vector<inn::ICatalogable*>& products,
                                                 inn::ProductsCatalogData* catalog) override;

 private:
  ENGINE_DESCRIBED(GridCategoriesCatalogPreProcessor);
  engine::Ref<CatalogTabController> _tabsController;
};

// Only what the player owns.
class GridItemsCatalogPreProcessor : public engine::Tracked, public ICatalogPreProcessor {
 public:
  std::vector<inn::ICatalogable*> ProcessCatalog(const std::vector<inn::ICatalogable*>& products,
                                                 inn::ProductsCatalogData* catalog) override;
};

// What the player owns of the first group.
class GridWallpaperCatalogPreProcessor : public engine::Tracked, public ICatalogPreProcessor {
 public:
  std::vector<inn::ICatalogable*> ProcessCatalog(const std::vector<inn::ICatalogable*>& products,
                                                 inn::ProductsCatalogData* catalog) override;
};

}  // namespace screens
