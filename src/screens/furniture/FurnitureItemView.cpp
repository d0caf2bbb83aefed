/*
 * Shows one furniture item through three helper views for picture, lock and name, and redraws the
 * picture when the skin or the unlock state changes. Initialize may be called again with another
 * item, or with null to stop following.
 */
#include "screens/furniture/FurnitureItemView.h"

#include "inn/catalog/FurnitureData.h"
#include "screens/catalogs/DrawableView.h"
#include "screens/catalogs/NameableView.h"
#include "screens/catalogs/UnlockableView.h"

namespace screens {

ENGINE_TYPE(FurnitureItemView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_drawable, _unlockableView, _nameableView);
}

void FurnitureItemView::Initialize(inn::FurnitureData* furniture) {
  _ofFurniture.End();
  _furniture = furniture;
  if (!furniture) return;
  _unlockableView->SetUnlockable(furniture);
  _nameableView->SetNameable(furniture);
  furniture->SkinChanged.Add(While(_ofFurniture, this), &FurnitureItemView::OnSkinChanged);
  // Both listeners hang on _ofFurniture, so one End drops them together.
  furniture->UnlockData().UnlockStateChanged.Add(While(_ofFurniture, this),
                                                 &FurnitureItemView::OnUnlockStateChanged);
  // Called by hand so that an item already unlocked gets its picture without waiting for a change.
  OnUnlockStateChanged(furniture->UnlockData());
}

void FurnitureItemView::OnSkinChanged(inn::FurnitureSkinData* skin) {
  _drawable->SetDrawable(skin);
}

void FurnitureItemView::OnUnlockStateChanged(inn::UnlockData& unlock) {
  if (unlock.IsUnlocked()) _drawable->SetDrawable(_furniture->CurrentSkin());
}

}  // namespace screens
