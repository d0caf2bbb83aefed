#pragma once

#include "screens/catalogs/CatalogActions.h"

namespace engine {
class Label;
class Picture;
class RectTransform;
}  // namespace engine
namespace framework {
class LocalizedTextComponent;
}
namespace inn {
class FurnitureData;
class FurnitureSkinData;
}  // namespace inn

namespace screens {

// The skins of a furniture item: a grid, whose click action this is, the selected skin in large,
// and the item's level. Bind the furniture grid's `ItemClicked` to `OnFurnitureDataSelected`.
class FurnitureSkinCatalogView : public CatalogItemClickAction {
 public:
  // Opens the panel on the item that was clicked.
  void OnFurnitureDataSelected(engine::Ref<ProductCatalogViewItem> item);
  void LoadSelectedItem(ProductsCatalogView* catalog, inn::FurnitureData* furniture);
  void LoadNextFurniture() { Step(1); }
  void LoadPrevFurniture() { Step(-1); }
  void RefreshSelectedItem(ProductCatalogViewItem& item);
  void OnItemClicked(ProductCatalogViewItem& item) override;
  void OnSkinChanged(inn::FurnitureSkinData*);
  ProductsCatalogView* Catalog() const { return _itemCatalog; }
  inn::FurnitureData* SelectedFurniture() const { return _selectedFurniture; }

 private:
  ENGINE_DESCRIBED(FurnitureSkinCatalogView);
  void ShowLevels();
  void Step(int direction);

  engine::Ref<ProductsCatalogView> _itemCatalog;
  engine::Ref<ProductCatalogViewItem> _selectedSkin;
  engine::Ref<inn::FurnitureData> _selectedFurniture;
  engine::Listening _ofFurniture;
  engine::Ref<ProductCatalogViewItem> _selectedFurnitureView, _selectedSkinView;
  engine::Ref<ProductsCatalogView> _furnitureCatalog;
  engine::Ref<engine::RectTransform> _pillowsIndicator;
  engine::Ref<engine::Picture> _pillowIcon;
  engine::Ref<engine::Label> _txtPillows;
  engine::Ref<framework::LocalizedTextComponent> _txtCustomProperty;
};

}  // namespace screens
