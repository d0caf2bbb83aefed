#pragma once

#include "screens/catalogs/DrawableView.h"

namespace inn {
class FurnitureData;
class FurnitureSkinData;
}  // namespace inn

namespace screens {

// The picture of a furniture item: its current skin or, faint, the first one that it could have.
class FurnitureDrawableView : public DrawableView {
 public:
  void DisplayProperty(inn::ICatalogable* product) override;

 private:
  void OnSkinChanged(inn::FurnitureSkinData* skin);

  engine::Ref<inn::FurnitureData> _furniture;
  engine::Listening _ofFurniture;
};

}  // namespace screens
