#pragma once

#include <vector>

#include "engine/core/Asset.h"
#include "engine/world/Grid2D.h"

namespace house_activities {

using engine::GridCell;

inline GridCell operator+(GridCell a, GridCell b) {
  return {a.x + b.x, a.y + b.y};
}

// The cells that a house item takes up, counted from its lower left one.
class GridShape : public engine::DataAsset {
 public:
  std::vector<GridCell> Coordinates;

  // The cells taken up by an item at that place.
  std::vector<GridCell> GetTransformedCoordinates(GridCell origin, bool isFlipped) const;
  // Highest indices, not numbers of cells: 0 for a shape of one cell.
  int GetShapeWidth() const { return GetTopRightCorner().x; }
  int GetShapeHeight() const { return GetTopRightCorner().y; }
  GridCell GetTopRightCorner() const;
};

}  // namespace house_activities
