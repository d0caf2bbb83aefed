/*
 * Fills a grid with one card for each product. `SetCatalog` runs the products through the
 * pre-processor, if there is one, and keeps the result; `LoadCatalog` takes down the old cards,
 * sets up the new ones and hands the finished list to the loaded action. A click on a card returns
 * through its listener to the grid's click action.
 */
#include "screens/catalogs/ProductsCatalogView.h"

#include <algorithm>

#include "engine/ui/ScrollRect.h"
#include "inn/catalog/ProductsCatalogData.h"
#include "toolkit/widgets/CustomGrid.h"

namespace screens {

ENGINE_TYPE(ICatalogPreProcessor) {}

ENGINE_TYPE(ProductsCatalogView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_catalogPreProcessor, _grid, _itemsLoadedAction, _clickAction, _scrollRect);
}

void ProductsCatalogView::SetCatalog(const Products& products, inn::ProductsCatalogData* catalog) {
  Products shown =
      _catalogPreProcessor ? _catalogPreProcessor->ProcessCatalog(products, catalog) : products;
  _currentCatalog.assign(shown.begin(), shown.end());
  if (_grid) LoadCatalog();
}

void ProductsCatalogView::LoadCatalog() {
  for (ProductCatalogViewItem* item : _items) {
    // Done before the grid is cleared, so that the displayers let go of the old products and the
    // cards drop their listeners.
    if (item) item->SetGameProduct(nullptr);
  }
  _items.clear();
  _grid->ClearGrid();
  for (inn::ICatalogable* product : _currentCatalog) {
    auto* item = _grid->AddItemToGrid()->Get<ProductCatalogViewItem>();
    item->SetOutlineOn(false);
    // The grid and the scroll view come before the product, since displayers may ask for them as
    // soon as it is set.
    item->SetCatalog(this);
    if (_scrollRect) item->InjectDependency(_scrollRect);
    item->SetGameProduct(product, [view = engine::Ref(this)](ProductCatalogViewItem& clicked) {
      if (view) view->OnItemClicked(clicked);
    });
    _items.push_back(item);
  }
  // Comes last, because the action may select a card straight away.
  if (_itemsLoadedAction) _itemsLoadedAction->OnItemsLoaded(_items);
}

ProductCatalogViewItem* ProductsCatalogView::GetItemByProduct(
    const inn::ICatalogable* product) const {
  // A product that is listed twice yields its first card.
  auto found = std::ranges::find_if(
      _items, [product](const auto& item) { return item && item->CurrentProduct() == product; });
  return found == _items.end() ? nullptr : found->Get();
}

ProductCatalogViewItem* ProductsCatalogView::GetItemByIndex(int index) const {
  auto i = static_cast<size_t>(index);
  return index >= 0 && i < _items.size() ? _items[i].Get() : nullptr;
}

void ProductsCatalogView::OnItemClicked(ProductCatalogViewItem& item) {
  if (_clickAction) _clickAction->OnItemClicked(item);
}

}  // namespace screens
