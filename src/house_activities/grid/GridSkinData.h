#pragma once

#include "house_activities/grid/GridSystem.h"
#include "inn/catalog/GameProduct.h"

namespace house_activities {

// One house item: what the house catalog offers and the player places.
class GridSkinData : public inn::GameProduct, public inn::IUnlockable {
 public:
  // The key that the house file keeps: never change it.
  const std::string& Id() const { return _id; }
  // Holds a `GridItemInteractionController`; none for items that hamsters don't use.
  engine::SceneObject* Interactions() const { return _interactions; }
  GridSystem::SurfaceType SurfaceType() const { return _surfaceType; }
  const GridShape& Shape() const { return *_shape; }
  // Rows above the place that the surface gives.
  int GridSurfaceDisplacement() const { return _gridSurfaceDisplacement; }
  // Of the item from its lower left corner.
  engine::Vec3 FurnitureDisplacement() const { return _furnitureDisplacement; }
  void SetFurnitureDisplacement(engine::Vec3 offset) { _furnitureDisplacement = offset; }
  // Of the picture within the item.
  engine::Vec3 PivotDisplacement() const { return _pivotDisplacement; }
  void SetPivotDisplacement(engine::Vec3 offset) { _pivotDisplacement = offset; }
  // Of the build menu.
  engine::Vec3 OptionsCanvasOffset() const { return _optionsCanvasOffset; }
  float Scale() const { return _scale; }
  bool AllowFlipHorizontally() const { return _allowFlipHorizontally; }

  inn::UnlockData& UnlockData() override;
  // Nothing happens to an item that follows another unlockable.
  void SetUnlocked() override;

 private:
  ENGINE_DESCRIBED(GridSkinData);
  void Complete() { _unlockData.Complete(Name()); }

  std::string _id;
  engine::Ref<engine::SceneObject> _interactions;
  bool _useUnlockableReference = false;
  engine::Ref<inn::IUnlockable> _unlockableReference;
  inn::UnlockData _unlockData;
  GridSystem::SurfaceType _surfaceType = GridSystem::SurfaceType::Wall;
  engine::Ref<GridShape> _shape;
  int _gridSurfaceDisplacement = 0;
  engine::Vec3 _furnitureDisplacement, _pivotDisplacement, _optionsCanvasOffset;
  float _scale = 1;
  bool _allowFlipHorizontally = false;
};

// A group of house items, one node of the catalog.
class GridFurnitureData : public engine::DataAsset, public inn::ICatalogable {
 public:
  std::vector<inn::ICatalogable*> SubCatalog() override { return {_items.begin(), _items.end()}; }
  engine::Object* Owner() const override { return _owner; }
  void SetOwner(engine::Object* owner) override { _owner = owner; }

  std::string CatalogName;
  engine::Ref<engine::Sprite> CatalogOnIcon, CatalogOffIcon;

 private:
  ENGINE_DESCRIBED(GridFurnitureData);
  std::vector<engine::Ref<GridSkinData>> _items;
  engine::Ref<engine::Object> _owner;
};

}  // namespace house_activities
