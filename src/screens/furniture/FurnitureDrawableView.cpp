/*
 * Draws a furniture item and follows its skin changes until another product is displayed. The
 * faint preview stands for an item without a current skin.
 */
#include "screens/furniture/FurnitureDrawableView.h"

#include "inn/catalog/FurnitureData.h"

namespace screens {

ENGINE_TYPE(FurnitureDrawableView) {
  type.Base<DrawableView>();
}

namespace {
constexpr float kFaint = 0.4f;
}

void FurnitureDrawableView::DisplayProperty(inn::ICatalogable* product) {
  // Ended before the item is replaced, so a skin change of the previous one can't draw over the
  // new one.
  _ofFurniture.End();
  _furniture = dynamic_cast<inn::FurnitureData*>(product);
  if (!_furniture) {
    SetDrawable(nullptr);
    return;
  }
  if (!_furniture->CurrentSkin() && !_furniture->Skins().empty()) {
    SetDrawable(_furniture->Skins().front());
    SetAlpha(kFaint);
  }
  _furniture->SkinChanged.Add(While(_ofFurniture, this), &FurnitureDrawableView::OnSkinChanged);
}

void FurnitureDrawableView::OnSkinChanged(inn::FurnitureSkinData* skin) {
  SetDrawable(skin);
  SetAlpha(1);
}

}  // namespace screens
