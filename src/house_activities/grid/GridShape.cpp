/*
 * Computes where a shape's cells lie once it is placed and mirrored.
 */
#include "house_activities/grid/GridShape.h"

#include <algorithm>

namespace house_activities {

ENGINE_TYPE(GridShape) {
  type.Base<engine::DataAsset>();
  ENGINE_FIELDS(Coordinates);
}

std::vector<GridCell> GridShape::GetTransformedCoordinates(GridCell origin, bool isFlipped) const {
  std::vector<GridCell> cells = Coordinates;
  int width = GetShapeWidth();
  for (GridCell& cell : cells) {
    // Mirrors inside the shape's own box, so the origin stays lower left: with width 2, columns 0,
    // 1, 2 become 2, 1, 0.
    if (isFlipped) cell.x = width - cell.x;
    cell = cell + origin;
  }
  return cells;
}

GridCell GridShape::GetTopRightCorner() const {
  GridCell corner;
  for (GridCell cell : Coordinates) {
    corner = {std::max(corner.x, cell.x), std::max(corner.y, cell.y)};
  }
  return corner;
}

}  // namespace house_activities
