#pragma once

#include <vector>

#include "house_activities/grid/GridSkinData.h"

namespace house_activities {

class GridItemInteractionController;
struct GridShapeInfo;

// A house item that was placed or is in the player's hand.
class GridFurnitureHolder : public engine::Component {
 public:
  // Where the item would be if it were dropped now; where it is, once it was.
  GridCell TemporalCell;
  // It was confirmed at least once, so that it is part of the layout.
  bool IsBuilt = false;

  // A ghost is half transparent and nobody uses it.
  void SetCurrentSkin(GridSkinData* skin, bool isGhost);
  GridSkinData* CurrentSkin() const { return _currentSkin; }
  void LoadInfo(GridSkinData* skin, const GridShapeInfo& info);

  engine::SceneObject* Parent() const { return _parent ? _parent.Get() : Owner(); }
  engine::SceneObject* CurrentFurniture() const { return _currentFurniture; }

  GridCell OriginCell() const { return _originCell; }
  void SetOriginCell(GridCell cell);
  // It lies on that cell already.
  bool IsPlacedOn(GridCell cell) const { return _isPlaced && _originCell == cell; }

  bool IsFlipped() const { return _isFlipped; }
  void Flip();
  void Wobble();
  void AlphaTransition(bool isOn);

  std::vector<GridCell> GetTransformedCoordinates() const;
  // Or any cell at most `radius` away from it.
  bool IsUsingCell(GridCell cell, int radius = 0) const;
  // As it stands now, mirrored or not.
  bool IsInsideGrid() const;

  GridItemInteractionController* Interactions() const { return _interactions; }
  bool IsInteractible() const { return _interactions; }
  // The item is taken away: whoever uses it falls down.
  void LetGuestGo();
  void Release();

 private:
  ENGINE_DESCRIBED(GridFurnitureHolder);
  void SetInteractions();

  bool _isFlipped = false;
  engine::Ref<GridSkinData> _currentSkin;
  engine::Ref<engine::SceneObject> _parent;
  engine::Ref<engine::SceneObject> _currentFurniture;
  GridCell _originCell;
  bool _isPlaced = false;
  bool _isGhost = false;
  engine::Ref<GridItemInteractionController> _interactions;
};

}  // namespace house_activities
