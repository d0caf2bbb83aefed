#include "screens/furniture/FurnitureDrawableView.h"

#include "inn/catalog/FurnitureData.h"

namespace screens {

ENGINE_TYPE(FurnitureDrawableView) {
  type.Base<DrawableView>();
}

namespace {
constexpr float kFaint = 0.4f;
}

void FurnitureDrawableView::StopListening() {
  if (_furniture) _furniture->SkinChanged.Remove(this, &FurnitureDrawableView::OnSkinChanged);
}

void FurnitureDrawableView::DisplayProperty(inn::ICatalogable* product) {
  StopListening();
  _furniture = dynamic_cast<inn::FurnitureData*>(product);
  if (!_furniture) {
    SetDrawable(nullptr);
    return;
  }
  if (!_furniture->CurrentSkin() && !_furniture->Skins().empty()) {
    SetDrawable(_furniture->Skins().front());
    SetAlpha(kFaint);
  }
  _furniture->SkinChanged.Add(this, &FurnitureDrawableView::OnSkinChanged);
}

void FurnitureDrawableView::OnSkinChanged(inn::FurnitureSkinData* skin) {
  SetDrawable(skin);
  SetAlpha(1);
}

}  // namespace screens
