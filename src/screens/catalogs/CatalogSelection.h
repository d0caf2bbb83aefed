#pragma once

#include "screens/catalogs/CatalogActions.h"

namespace screens {

// The player has now seen that the item can be had.
void ConsumeDiscovery(inn::UnlockData& unlock);

// Keeps one card of a grid selected, at first the first one, and shows its product in the screen's
// detail cards. Bind the grid's `ItemClicked` to `OnItemSelected`.
class CatalogSelection : public CatalogItemsLoadedAction {
 public:
  // What shows that the player hasn't seen a product yet. Selecting it takes this away.
  enum class Marker { New, JustDiscovered };

  void OnItemsLoaded(const CatalogItems& items) override;
  void OnItemSelected(engine::Ref<ProductCatalogViewItem> item);
  ProductCatalogViewItem* SelectedItem() const { return _selectedItem; }

 private:
  ENGINE_DESCRIBED(CatalogSelection);
  void Follow(inn::IUnlockable* product);
  void OnUnlocked(inn::UnlockData& unlock);
  void Consume(inn::UnlockData& unlock) const;

  engine::Listening _ofSelected;
  CatalogItems _items;
  engine::Ref<ProductCatalogViewItem> _selectedItem;
  bool _ignoresSameItem = true;
  Marker _consumedMarker = Marker::New;
};

}  // namespace screens
