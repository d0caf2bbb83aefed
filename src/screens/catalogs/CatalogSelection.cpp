/*
 * Moves the selection when a grid delivers new cards or a card is picked: the outline passes from
 * the old card to the new, the detail cards take its product, and the product's unlock data loses
 * its marker. One listening scope follows the selected product, so an unlock that happens later is
 * consumed too while this component is active.
 */
#include "screens/catalogs/CatalogSelection.h"

namespace screens {

ENGINE_ENUM(CatalogSelection::Marker, New, JustDiscovered);

ENGINE_TYPE(CatalogSelection) {
  type.Base<CatalogItemsLoadedAction>();
  ENGINE_FIELDS(_items, _ignoresSameItem, _consumedMarker);
  ENGINE_METHODS(OnItemSelected);
}

void ConsumeDiscovery(inn::UnlockData& unlock) {
  using Status = inn::UnlockData::AvailableStatus;
  if (unlock.Status() == Status::JustDiscovered) unlock.SetStatus(Status::Available);
}

void CatalogSelection::OnItemsLoaded(const CatalogItems& items) {
  // Forgotten first, so that the front card is selected afresh even if the grid hands back the
  // same card object, which the same-item check would skip.
  _selectedItem = nullptr;
  CatalogItemsLoadedAction::OnItemsLoaded(items);
  if (!items.empty()) OnItemSelected(items.front());
}

void CatalogSelection::OnItemSelected(engine::Ref<ProductCatalogViewItem> item) {
  if (!item || (_ignoresSameItem && item.Get() == _selectedItem.Get())) return;
  if (_selectedItem) _selectedItem->SetOutlineOn(false);
  for (ProductCatalogViewItem* preview : _items) {
    if (preview) preview->SetGameProduct(item->CurrentProduct());
  }
  _selectedItem = item;
  item->SetOutlineOn(true);
  Follow(item->ProductAs<inn::IUnlockable>());
}

// Whatever the player gets while looking at it is no news either.
void CatalogSelection::Follow(inn::IUnlockable* product) {
  // Ended before the null check, so that a product that can't be unlocked doesn't leave the
  // previous one followed.
  _ofSelected.End();
  if (!product) return;
  product->UnlockData().UnlockStateChanged.Add(While(_ofSelected, this),
                                               &CatalogSelection::OnUnlocked);
  Consume(product->UnlockData());
}

void CatalogSelection::OnUnlocked(inn::UnlockData& unlock) {
  if (IsActiveAndEnabled()) Consume(unlock);
}

void CatalogSelection::Consume(inn::UnlockData& unlock) const {
  if (_consumedMarker == Marker::New) {
    unlock.SetIsNew(false);
  } else {
    ConsumeDiscovery(unlock);
  }
}

}  // namespace screens
