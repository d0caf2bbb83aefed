#pragma once

#include "screens/catalogs/ProductCatalogViewItem.h"

// What a screen plugs into a grid of products.
namespace screens {

using CatalogItems = std::vector<engine::Ref<ProductCatalogViewItem>>;

// Answers a click on a card. The card knows its grid.
class CatalogItemClickAction : public engine::Component {
 public:
  engine::BoundEvent<engine::Ref<ProductCatalogViewItem>> ItemClicked;

  virtual void OnItemClicked(ProductCatalogViewItem& item) { ItemClicked.Invoke(&item); }
};

// Shows the clicked product on another card too.
class SkinsItemClickAction : public CatalogItemClickAction {
 public:
  void OnItemClicked(ProductCatalogViewItem& item) override;

 private:
  ENGINE_DESCRIBED(SkinsItemClickAction);
  engine::Ref<ProductCatalogViewItem> _selectedSkin;
};

// Opens what the clicked product consists of in another grid.
class StoreItemClickAction : public CatalogItemClickAction {
 public:
  void OnItemClicked(ProductCatalogViewItem& item) override;

 private:
  ENGINE_DESCRIBED(StoreItemClickAction);
  engine::Ref<ProductsCatalogView> _itemCatalog;
};

// Told when a grid has new cards.
class CatalogItemsLoadedAction : public engine::Component {
 public:
  engine::BoundEvent<const CatalogItems&> ItemsLoaded;

  virtual void OnItemsLoaded(const CatalogItems& items) { ItemsLoaded.Invoke(items); }
};

}  // namespace screens
