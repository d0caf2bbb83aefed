#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "engine/core/BoundEvent.h"
#include "house_activities/grid/GridSaveData.h"
#include "inn/catalog/ProductsCatalogData.h"

namespace house_activities {

// The layout of the house: what stands where, what may, and the file that keeps it. Every change is
// saved at once.
class GridShapeBuilder : public engine::Component {
 public:
  // What the player edits: furniture on floors and under ceilings, or the wall behind it.
  enum class LayerSelection { None, Front, Back };
  static constexpr const char* SavePath = "House.bw";

  // An item was dropped on a cell, or taken away for good.
  engine::BoundEvent<> FurniturePlaced, FurnitureRemoved;
  engine::Event<LayerSelection> LayerChanged;

  bool IsLoaded() const { return _isLoaded; }
  // As it is saved.
  const std::vector<GridShapeInfo>& Furniture() const { return _currentSaveState.Furniture; }

  // Makes the item part of the layout, near that point. It glides there in `duration` seconds.
  void ConfirmBuildShape(GridFurnitureHolder* holder, engine::Vec3 point, float duration,
                         bool sendAnalytics);
  // Puts it down without saving. Neither asks whether there is room.
  void PlaceShape(GridFurnitureHolder* holder, engine::Vec3 point);
  void PlaceShape(GridFurnitureHolder* holder, GridCell cell);
  // Out of the layout; the item itself stays.
  void RemoveShape(GridFurnitureHolder* holder, bool shouldSave);
  void RemoveInteractible(const GridFurnitureHolder* holder);
  void ClearRoom(bool forceSave);
  // Nothing is written before the saved layout has been read, unless forced.
  void SaveFurniture(bool forceSave);

  // No other item of its kind is in the way.
  bool IsGridAvailable(const GridFurnitureHolder* holder) const;
  static bool AreShapesIntersecting(const std::vector<GridCell>& a, const std::vector<GridCell>& b);

  // None goes to the other layer.
  void SelectLayer(GridSystem::SurfaceType type);
  void SetLayerSelection(LayerSelection layer);
  static LayerSelection SurfaceTypeToLayer(GridSystem::SurfaceType type);

  using Items = std::vector<engine::Ref<GridFurnitureHolder>>;
  // On the current layer.
  GridFurnitureHolder* GetItemOnCell(GridCell cell) const;
  // The first one with that look.
  GridFurnitureHolder* GetItemByData(const GridSkinData* skin) const;
  const Items& GetLayerItems(LayerSelection layer) const {
    return layer == LayerSelection::Front ? _furnitureItems : _wallItems;
  }
  const Items& GetSurfaceTypeItems(GridSystem::SurfaceType type) const {
    return type == GridSystem::SurfaceType::Wall ? _wallItems : _furnitureItems;
  }

  int GetInteractiblesCount() const { return static_cast<int>(_interactibles.size()); }
  GridItemInteractionController* GetRandomInteractible() const;
  GridItemInteractionController* GetNearestInteractible(engine::Vec3 point,
                                                        float maxDistance) const;

  void OnCreate() override;
  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(GridShapeBuilder);
  engine::Routine Load();
  void Register(const std::vector<inn::ICatalogable*>& products);
  void Register(inn::ProductsCatalogData* catalog);
  void Restore(const GridShapeInfo& info);
  GridCell OriginOf(const GridFurnitureHolder* holder, engine::Vec3 point) const;
  engine::SceneObject* ParentFor(GridSystem::SurfaceType type) const;
  static void Glide(GridFurnitureHolder* holder, float duration);
  void Release(Items& items);

  engine::Ref<engine::SceneObject> _floorParent, _ceilingParent, _wallParent;
  engine::Ref<inn::CatalogGroup> _furnitureCatalog;
  Items _wallItems;
  Items _furnitureItems;  // on floors and under ceilings
  std::vector<engine::Ref<GridItemInteractionController>> _interactibles;
  GridSaveData _currentSaveState;
  LayerSelection _currentLayer = LayerSelection::None;
  std::unordered_map<std::string, engine::Ref<GridSkinData>> _itemsDictionary;
  bool _isLoaded = false;
};

}  // namespace house_activities
