/*
 * Hands a clicked catalog item on to another object: its product becomes the selected skin, or its
 * sub-products fill a second catalog. Both overrides run the base class's handling before their
 * own.
 */
#include "screens/catalogs/CatalogActions.h"

#include "screens/catalogs/ProductsCatalogView.h"
#include "toolkit/widgets/CustomGrid.h"

namespace screens {

ENGINE_TYPE(CatalogItemClickAction) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(ItemClicked);
}

ENGINE_TYPE(SkinsItemClickAction) {
  type.Base<CatalogItemClickAction>();
  ENGINE_FIELDS(_selectedSkin);
}

ENGINE_TYPE(StoreItemClickAction) {
  type.Base<CatalogItemClickAction>();
  ENGINE_FIELDS(_itemCatalog);
}

ENGINE_TYPE(CatalogItemsLoadedAction) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(ItemsLoaded);
}

void SkinsItemClickAction::OnItemClicked(ProductCatalogViewItem& item) {
  CatalogItemClickAction::OnItemClicked(item);
  if (_selectedSkin) _selectedSkin->SetGameProduct(item.CurrentProduct());
}

void StoreItemClickAction::OnItemClicked(ProductCatalogViewItem& item) {
  CatalogItemClickAction::OnItemClicked(item);
  if (!item.CurrentProduct() || !_itemCatalog) return;
  ProductsCatalogView::Products parts = item.CurrentProduct()->SubCatalog();
  // An item without parts leaves the other catalog as it was, neither emptied nor shown.
  if (parts.empty()) return;
  _itemCatalog->SetCatalog(parts);
  // Shown only after it was filled, so it doesn't appear with the parts of the item clicked
  // before.
  if (_itemCatalog->Grid()) _itemCatalog->Grid()->Owner()->SetActive(true);
}

}  // namespace screens
