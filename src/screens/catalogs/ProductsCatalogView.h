#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "screens/catalogs/CatalogActions.h"

namespace engine {
class ScrollRect;
}
namespace toolkit {
class CustomGrid;
}

namespace screens {

// Reshapes a list of products before a grid shows it. A record of the view, authored by its class.
class ICatalogPreProcessor {
 public:
  virtual ~ICatalogPreProcessor() = default;
  virtual std::vector<inn::ICatalogable*> ProcessCatalog(
      const std::vector<inn::ICatalogable*>& products, inn::ProductsCatalogData* catalog) = 0;
};

// A list of products as a grid of cards.
class ProductsCatalogView : public engine::Component {
 public:
  using Products = std::vector<inn::ICatalogable*>;

  // `catalog` is where the list comes from, if that is known.
  void SetCatalog(const Products& products, inn::ProductsCatalogData* catalog = nullptr);
  void LoadCatalog();

  const std::vector<engine::Ref<inn::ICatalogable>>& CurrentCatalog() const {
    return _currentCatalog;
  }
  toolkit::CustomGrid* Grid() const { return _grid; }
  const CatalogItems& Items() const { return _items; }
  ProductCatalogViewItem* GetItemByProduct(const inn::ICatalogable* product) const;
  ProductCatalogViewItem* GetItemByIndex(int index) const;

  void OnItemClicked(ProductCatalogViewItem& item);

 private:
  ENGINE_DESCRIBED(ProductsCatalogView);

  std::vector<engine::Ref<inn::ICatalogable>> _currentCatalog;
  engine::Owned<ICatalogPreProcessor> _catalogPreProcessor;
  engine::Ref<toolkit::CustomGrid> _grid;
  CatalogItems _items;
  engine::Ref<CatalogItemsLoadedAction> _itemsLoadedAction;
  engine::Ref<CatalogItemClickAction> _clickAction;
  engine::Ref<engine::ScrollRect> _scrollRect;
};

}  // namespace screens
