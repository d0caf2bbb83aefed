/*
 * Runs the panel of one furniture item's skins. A click in the furniture grid or a step to a
 * neighbour leads to LoadSelectedItem, which fills the skin grid, the level display and the large
 * view, then selects a skin. Clicks on skins and that first selection meet in RefreshSelectedItem,
 * which keeps a single outline lit. The furniture grid is remembered with the item, because
 * stepping needs its order.
 */
#include "screens/furniture/FurnitureSkinCatalogView.h"

#include <algorithm>

#include "engine/core/SceneObject.h"
#include "engine/motion/Tween.h"
#include "engine/platform/TextForm.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "framework/texts/LocalizedText.h"
#include "inn/catalog/FurnitureData.h"
#include "screens/catalogs/CatalogSelection.h"
#include "screens/catalogs/ProductsCatalogView.h"
#include "toolkit/widgets/CustomGrid.h"

namespace screens {

ENGINE_TYPE(FurnitureSkinCatalogView) {
  type.Base<CatalogItemClickAction>();
  ENGINE_FIELDS(_itemCatalog, _selectedFurnitureView, _selectedSkinView, _pillowsIndicator,
                _pillowIcon, _txtPillows, _txtCustomProperty);
  ENGINE_METHODS(OnFurnitureDataSelected, LoadNextFurniture, LoadPrevFurniture);
}

namespace {
constexpr float kIndicatorSeconds = 0.25f;
constexpr engine::Vec2 kIndicatorShown{0, 0}, kIndicatorHidden{105, 0};
}  // namespace

void FurnitureSkinCatalogView::OnFurnitureDataSelected(engine::Ref<ProductCatalogViewItem> item) {
  LoadSelectedItem(item->Catalog(), item->ProductAs<inn::FurnitureData>());
  Owner()->SetActive(true);
}

void FurnitureSkinCatalogView::LoadSelectedItem(ProductsCatalogView* catalog,
                                                inn::FurnitureData* furniture) {
  // The previous item's skin changes must no longer reach ShowLevels, which reads the item
  // selected now.
  _ofFurniture.End();
  _furnitureCatalog = catalog;
  _selectedFurniture = furniture;
  _selectedFurnitureView->SetGameProduct(furniture);
  if (!furniture) return;
  auto skins = furniture->SubCatalog();
  if (skins.empty()) return;
  _itemCatalog->SetCatalog(skins);

  if (_pillowsIndicator) {
    // Stops a slide still under way, so that quick steps between items don't leave two tweens
    // pulling at the same indicator.
    engine::Tween::KillAll(_pillowsIndicator.Get());
    engine::Tween::MoveAnchored(_pillowsIndicator,
                                furniture->HasLevels() ? kIndicatorShown : kIndicatorHidden,
                                kIndicatorSeconds)
        .SetEase(engine::Ease::InOutSine);
  }
  // With levels and a current skin, the display is left to OnSkinChanged. The other cases are
  // handled here, also to hide the grid's message for an item without levels.
  if (!furniture->CurrentSkin() || !furniture->HasLevels()) ShowLevels();
  if (furniture->HasLevels()) {
    furniture->SkinChanged.Add(While(_ofFurniture, this), &FurnitureSkinCatalogView::OnSkinChanged);
  }

  // Has to follow SetCatalog, since the entry is looked up in the newly filled grid. Without a
  // current skin the first entry is selected, and an empty grid selects nothing.
  ProductCatalogViewItem* selected = _itemCatalog->GetItemByProduct(furniture->CurrentSkin());
  if (!selected) selected = _itemCatalog->GetItemByIndex(0);
  if (selected) RefreshSelectedItem(*selected);
}

void FurnitureSkinCatalogView::OnSkinChanged(inn::FurnitureSkinData*) {
  ShowLevels();
}

void FurnitureSkinCatalogView::ShowLevels() {
  inn::FurnitureData* furniture = _selectedFurniture;
  toolkit::CustomGrid* grid = _itemCatalog->Grid();
  if (!furniture || !furniture->HasLevels()) {
    grid->ShowMessage(false);
    return;
  }
  grid->SetMessageAfterColumn(furniture->NextLevelTarget());
  grid->SetMessageText(furniture->CurrentLevelDescription());
  grid->SetMessageIcon(furniture->NextLevelIcon());
  // Levels count from 0 in the data and from 1 on the label: level 0 reads as 1.
  if (_txtPillows) _txtPillows->SetText(engine::ToText(furniture->CurrentLevel() + 1));
  if (_pillowIcon) _pillowIcon->sprite = furniture->CurrentLevelIcon();
}

void FurnitureSkinCatalogView::RefreshSelectedItem(ProductCatalogViewItem& item) {
  if (_txtCustomProperty && _selectedFurniture) {
    const std::string& description = _selectedFurniture->CustomPropertyDescription();
    _txtCustomProperty->Owner()->SetActive(!description.empty());
    if (!description.empty()) _txtCustomProperty->SetKey(description);
  }
  // Clicking the selected skin again skips this, and its outline stays on.
  if (_selectedSkin && _selectedSkin != &item) _selectedSkin->SetOutlineOn(false);
  _selectedSkin = &item;
  _selectedSkinView->SetGameProduct(item.CurrentProduct());
  item.SetOutlineOn(true);
  // Being selected is enough to use up the skin's discovery mark, even when the panel chose it
  // without a click.
  if (auto* skin = item.ProductAs<inn::IUnlockable>()) ConsumeDiscovery(skin->UnlockData());
}

void FurnitureSkinCatalogView::OnItemClicked(ProductCatalogViewItem& item) {
  CatalogItemClickAction::OnItemClicked(item);
  RefreshSelectedItem(item);
}

void FurnitureSkinCatalogView::Step(int direction) {
  if (!_selectedFurniture || !_furnitureCatalog) return;
  const auto& items = _furnitureCatalog->CurrentCatalog();
  int count = static_cast<int>(items.size());
  // Entries are compared by pointer, so the item is first cast to the interface type that the
  // catalog holds.
  auto found = std::ranges::find(items, static_cast<inn::ICatalogable*>(_selectedFurniture.Get()),
                                 &engine::Ref<inn::ICatalogable>::Get);
  if (found == items.end()) return;
  // Adding count keeps the sum from going negative, and the remainder wraps at both ends. With 5
  // items, a step of -1 from index 0 gives (0 - 1 + 5) % 5 = 4, and +1 from index 4 gives 0.
  int next = (static_cast<int>(found - items.begin()) + direction + count) % count;
  LoadSelectedItem(_furnitureCatalog,
                   dynamic_cast<inn::FurnitureData*>(items[static_cast<size_t>(next)].Get()));
}

}  // namespace screens
