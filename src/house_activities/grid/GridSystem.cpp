/*
 * Turns points into cells for the one grid of the scene and decides which cells an item may take.
 * The static methods go through Instance(), so the singleton must exist before they are called.
 * Bounds checks read the corner cells, not width and height. GenerateGrid computes those corners,
 * and at start it runs only when drawing is on; otherwise the described field values stay in
 * force.
 */
#include "house_activities/grid/GridSystem.h"

#include <algorithm>

#include "engine/world/LineRenderer.h"

namespace house_activities {

using engine::Vec3;

ENGINE_ENUM(GridSystem::SurfaceType, Wall, Floor, Ceiling, Stackable, None);

ENGINE_TYPE(GridSystem) {
  GridSystem::Describe(type);
  ENGINE_FIELDS(_grid, width, height, lineWidth, BottomLeftCell, TopLeftCell, BottomRightCell,
                TopRightCell, _drawGrid, _floorRanges, _ceilingRanges, _lockedCells);
}

namespace {

template <class T>
bool Has(const std::vector<T>& list, const T& value) {
  return std::ranges::find(list, value) != list.end();
}

}  // namespace

void GridSystem::InitializeSingleton() {
  lineRenderer = Get<engine::LineRenderer>();
  // Empties the line first, so that nothing is drawn when the method returns early below.
  if (lineRenderer) lineRenderer->SetPointCount(0);
  if (!_drawGrid) return;
  if (lineRenderer) {
    lineRenderer->SetWidth(lineWidth);
    lineRenderer->SetUsesWorldSpace(true);
  }
  GenerateGrid();
}

void GridSystem::GenerateGrid() {
  BottomLeftCell = {};
  TopLeftCell = BottomLeftCell + GridCell{0, height - 1};
  BottomRightCell = BottomLeftCell + GridCell{width - 1, 0};
  TopRightCell = BottomLeftCell + GridCell{width - 1, height - 1};
  if (lineRenderer) lineRenderer->SetPoints(Lines());
}

// One line that only runs along the cells' edges: up and down the columns, then along the rows from
// the side on which the columns ended.
std::vector<Vec3> GridSystem::Lines() const {
  std::vector<Vec3> points;
  auto add = [&](int x, int y) { points.push_back(_grid->CornerOf({x, y})); };
  bool isAtTop = false;
  for (int x = 0; x <= width; ++x) {
    add(x, isAtTop ? height : 0);
    isAtTop = !isAtTop;
    add(x, isAtTop ? height : 0);
  }
  bool isAtRight = true;
  for (int k = 0; k <= height; ++k) {
    // Rows start at the end where the columns stopped, so the line never cuts across cells. Width
    // 10 gives eleven columns, which end at the top, so rows run from y = height down to 0; an odd
    // width ends at the bottom and rows run upwards.
    int y = isAtTop ? height - k : k;
    add(isAtRight ? width : 0, y);
    isAtRight = !isAtRight;
    add(isAtRight ? width : 0, y);
  }
  return points;
}

Vec3 GridSystem::WorldToCellCenterWorld(const engine::Grid2D* grid, Vec3 point) {
  if (!grid) grid = Instance()->_grid;
  return grid->CenterOf(grid->CellAt(point));
}

bool GridSystem::IsWithinBounds(GridCell cell) const {
  return cell.x >= BottomLeftCell.x && cell.x <= BottomRightCell.x && cell.y >= BottomLeftCell.y &&
         cell.y <= TopRightCell.y;
}

bool GridSystem::IsPositionInsideGrid(Vec3 point) {
  return Instance()->IsWithinBounds(WorldToCell(point));
}

bool GridSystem::IsCellInsideGrid(GridCell cell) {
  const GridSystem& grid = *Instance();
  return grid.IsWithinBounds(cell) && !Has(grid._floorRanges, cell.y) &&
         !Has(grid._lockedCells, cell);
}

bool GridSystem::AreCellsInsideGrid(const std::vector<GridCell>& cells) {
  return std::ranges::all_of(cells, &GridSystem::IsCellInsideGrid);
}

GridCell GridSystem::GetFloorCell(Vec3 point) {
  GridCell cell = WorldToCell(point);
  const std::vector<int>& floors = Instance()->_floorRanges;
  if (floors.empty()) return {cell.x, Instance()->BottomLeftCell.y};
  // Starts from the lowest floor, so a point below all of them still gets one. With floors in rows
  // 0 and 4, row 6 gives 5, row 4 itself gives 5, and row -2 gives 1.
  int floor = std::ranges::min(floors);
  for (int row : floors) {
    if (row <= cell.y) floor = std::max(floor, row);
  }
  return {cell.x, floor + 1};
}

GridCell GridSystem::GetCeilingCell(Vec3 point) {
  GridCell cell = WorldToCell(point);
  int top = Instance()->TopRightCell.y;
  std::optional<int> ceiling;
  for (int row : Instance()->_ceilingRanges) {
    // Keeps the lowest ceiling that is not below the point; value_or lets the first match stand
    // for itself. With ceilings in rows 4 and 9, row 6 gives 8 and row 4 gives 3.
    if (row >= cell.y) ceiling = std::min(row, ceiling.value_or(row));
  }
  return {cell.x, ceiling ? *ceiling - 1 : top};
}

GridCell GridSystem::GetCeilingShapeOrigin(Vec3 point, const GridShape& shape) {
  return GetCeilingCell(point) + GridCell{0, -shape.GetShapeHeight()};
}

GridCell GridSystem::ClampPositionToValidPosition(GridCell origin, const GridShape& shape) {
  if (IsShapeInsideGrid(origin, shape)) return origin;
  const GridSystem& grid = *Instance();
  auto clamp = [](int value, int low, int high) {
    return value < low ? low : std::min(value, high);
  };
  // The upper limit leaves room for the shape's far corner. With columns 0 to 9 and a corner at x
  // = 2, an origin at x = 8 moves back to 7.
  GridCell corner = shape.GetTopRightCorner();
  return {clamp(origin.x, grid.BottomLeftCell.x, grid.TopRightCell.x - corner.x),
          clamp(origin.y, grid.BottomLeftCell.y, grid.TopRightCell.y - corner.y)};
}

}  // namespace house_activities
