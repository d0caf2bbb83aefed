#pragma once

#include <vector>

#include "engine/world/Grid2D.h"
#include "house_activities/grid/GridShape.h"
#include "toolkit/core/StageSingleton.h"

namespace engine {
class LineRenderer;
}

namespace house_activities {

// The cells of the house: which of them are floors and ceilings, where nothing may stand, and which
// cell an item takes near a point.
class GridSystem : public toolkit::StageSingleton<GridSystem> {
 public:
  // Where an item goes: anywhere on the wall, on a floor or under a ceiling. Nothing can be placed
  // on other furniture yet.
  enum class SurfaceType { Wall, Floor, Ceiling, Stackable, None };

  static engine::Vec2 CellSize() { return Instance()->_grid->CellSize(); }
  static GridCell WorldToCell(engine::Vec3 point) { return Instance()->_grid->CellAt(point); }
  // The cell's lower left corner.
  static engine::Vec3 CellToWorld(GridCell cell) { return Instance()->_grid->CornerOf(cell); }
  static engine::Vec3 GetCellCenterWorld(GridCell cell) {
    return Instance()->_grid->CenterOf(cell);
  }
  static engine::Vec3 WorldToCellWorld(engine::Vec3 point) {
    return CellToWorld(WorldToCell(point));
  }
  static engine::Vec3 WorldToCellCenterWorld(const engine::Grid2D* grid, engine::Vec3 point);

  static bool IsPositionInsideGrid(engine::Vec3 point);
  // Neither outside, nor a floor, nor locked.
  static bool IsCellInsideGrid(GridCell cell);
  static bool AreCellsInsideGrid(const std::vector<GridCell>& cells);
  // The shape as it was authored, not mirrored.
  static bool IsShapeInsideGrid(GridCell origin, const GridShape& shape) {
    return AreCellsInsideGrid(shape.GetTransformedCoordinates(origin, false));
  }

  // On the floor at or below the point, or else on the lowest one.
  static GridCell GetFloorCell(engine::Vec3 point);
  // Under the ceiling at or above the point, or else in the top row.
  static GridCell GetCeilingCell(engine::Vec3 point);
  static GridCell GetFloorShapeOrigin(engine::Vec3 point, const GridShape&) {
    return GetFloorCell(point);
  }
  static GridCell GetCeilingShapeOrigin(engine::Vec3 point, const GridShape& shape);
  // The nearest place within the grid's bounds. Floors and locked cells don't count.
  static GridCell ClampPositionToValidPosition(GridCell origin, const GridShape& shape);

  // Finds the corners and draws the lines.
  void GenerateGrid();

  GridCell BottomLeftCell, TopLeftCell, BottomRightCell, TopRightCell;

 protected:
  void InitializeSingleton() override;

 private:
  ENGINE_DESCRIBED(GridSystem);
  bool IsWithinBounds(GridCell cell) const;
  std::vector<engine::Vec3> Lines() const;

  engine::Ref<engine::Grid2D> _grid;
  int width = 10, height = 10;
  float lineWidth = 0.05f;
  engine::Ref<engine::LineRenderer> lineRenderer;
  bool _drawGrid = false;
  std::vector<int> _floorRanges, _ceilingRanges;  // single rows
  std::vector<GridCell> _lockedCells;
};

}  // namespace house_activities
