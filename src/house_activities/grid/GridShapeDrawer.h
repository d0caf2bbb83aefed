#pragma once

#include <memory>
#include <vector>

#include "house_activities/grid/GridHighlighter.h"
#include "house_activities/grid/GridInputHandler.h"
#include "house_activities/grid/GridShapeBuilder.h"

namespace house_activities {

// The editor of the house: the item in the player's hand, until it is confirmed or removed.
class GridShapeDrawer : public engine::Component {
 public:
  engine::Event<GridFurnitureHolder*> FurnitureSelected;
  engine::Event<> FurnitureDeselected;
  engine::Event<GridFurnitureHolder*> FurnitureMoved;
  engine::BoundEvent<bool> EditingStateChanged;

  GridFurnitureHolder* CurrentHolder() const { return _currentFurnitureHolder; }
  GridFurnitureHolder* CurrentGhost() const { return _currentGhost; }
  GridShapeBuilder* Builder() const { return _builder; }

  // A finger on the grid takes what lies there, and confirms what was in hand before. `useOffset`:
  // the item keeps its place under the finger.
  void SelectFurniture(engine::Vec3 point, bool useOffset);
  void SpawnNewItem(GridSkinData* skin, engine::Vec2 screenPosition);
  void UpdatePreviewPosition(engine::Vec3 point);
  // The finger has let go. The item stays in hand.
  void PLaceFurniture();
  // False while the item in hand may not lie where it is.
  bool ConfirmBuildFurniture();
  void MirrorFurniture();
  void RemoveFurniture();
  void SelectNewFurniture(GridFurnitureHolder* item, engine::Vec3 point);
  void DeselectFurniture();
  void ClearRoom(bool forceSave);
  void SelectLayer(GridSystem::SurfaceType type) { _builder->SelectLayer(type); }
  void SetEditingState(bool allow);

  // Shows where an item belongs.
  void DrawGhostAtPosition(GridCell cell, GridSkinData* skin);
  void RemoveCurrentGhost();

  void RefreshHighlighters(GridCell cell);
  // The nearest item, ring by ring.
  GridFurnitureHolder* GetFurnitureInCellRadius(GridCell cell, int radius) const;
  GridFurnitureHolder* SpawnHolder(GridSkinData* skin, bool isGhost);
  void PrepareCurrentHolder(GridFurnitureHolder* holder);

  void OnStart() override;

 private:
  ENGINE_DESCRIBED(GridShapeDrawer);
  void EmptyHand();
  bool IsAllowedThere(const GridFurnitureHolder* item) const {
    return item->IsInsideGrid() && _builder->IsGridAvailable(item);
  }

  engine::Ref<GridFurnitureHolder> _currentFurnitureHolder;
  engine::Ref<GridShapeBuilder> _builder;
  engine::Ref<engine::SceneObject> _previewParent;
  std::vector<engine::Ref<GridHighlighter>> _highlighters;
  engine::Ref<GridFurnitureHolder> _currentGhost;
  std::vector<engine::Ref<GridHighlighter>> _ghostHighlighters;
  engine::Vec3 _selectionFloatingOffset{0, 0.5f, 0};
  bool _allowEditing = false;
  bool _isUsingOffset = false;
  std::unique_ptr<IGridInputHandler> _inputHandler;
  double _editingStartTime = 0;  // real time since the start of the game
  int _furnitureBuiltCount = 0;
};

}  // namespace house_activities
