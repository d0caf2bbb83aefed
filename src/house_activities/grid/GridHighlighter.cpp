/*
 * Two ways to show the cells an item would take: pooled squares, or one line around them. Both
 * recompute their cells from the holder's shape and mirroring at each update, for the cell passed
 * in and not the holder's own, and colour them by validity. HideHighlight ends the display, and
 * the next update brings it back.
 */
#include "house_activities/grid/GridHighlighter.h"

#include <algorithm>
#include <map>

#include "engine/motion/Tween.h"
#include "engine/world/LineRenderer.h"
#include "engine/world/SpriteRenderer.h"
#include "house_activities/grid/GridFurnitureHolder.h"
#include "toolkit/core/PoolManager.h"

namespace house_activities {

using engine::SceneObject;
using engine::SpriteRenderer;
using engine::Tween;

ENGINE_TYPE(GridHighlighter) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_availableColor, _unavailableColor);
}
ENGINE_TYPE(GridCellHighlighter) {
  type.Base<GridHighlighter>();
  ENGINE_FIELDS(_cellTemplate, _cellSize, _fadeDuration);
}
ENGINE_TYPE(GridShapeHighlighter) {
  type.Base<GridHighlighter>();
  ENGINE_FIELDS(_line);
}

namespace {

constexpr float kCellAlpha = 0.5f;

void Recycle(SceneObject* cell) {
  if (cell) cell->Get<toolkit::RecycledObject>()->Recycle();
}

}  // namespace

void GridCellHighlighter::FitTo(const GridShape& shape) {
  // Compares addresses, so the squares are refitted only when another shape comes or after
  // HideHighlight has cleared the pointer.
  if (_lastShape.Get() == &shape) return;
  _lastShape = &shape;
  while (_currentShapeCells.size() > shape.Coordinates.size()) {
    Recycle(_currentShapeCells.front());
    _currentShapeCells.erase(_currentShapeCells.begin());
  }
  // Afterwards there is one square for each coordinate, which the indexing in UpdateShapePosition
  // relies on.
  while (_currentShapeCells.size() < shape.Coordinates.size()) {
    _currentShapeCells.emplace_back(
        toolkit::PoolManager::Instance()->GetRecycledObject("gridCell", _cellTemplate, Owner()));
  }
  engine::Vec2 size = GridSystem::CellSize() * _cellSize;
  for (SceneObject* cell : _currentShapeCells) cell->SetLocalScale({size.x, size.y, 1});
}

void GridCellHighlighter::UpdateShapePosition(bool isValid, GridCell cell, const GridShapeBuilder*,
                                              const GridFurnitureHolder* holder) {
  const GridShape& shape = holder->CurrentSkin()->Shape();
  FitTo(shape);
  std::vector<GridCell> cells = shape.GetTransformedCoordinates(cell, holder->IsFlipped());
  for (size_t i = 0; i < cells.size(); ++i) {
    SceneObject* square = _currentShapeCells[i];
    square->SetPosition(GridSystem::GetCellCenterWorld(cells[i]));
    // Set at each update, which also restores the alpha of a pooled square that was faded to 0
    // before.
    square->Get<SpriteRenderer>()->SetTint(ColorFor(isValid).WithAlpha(kCellAlpha));
  }
}

void GridCellHighlighter::HideHighlight() {
  _lastShape = nullptr;
  // The list is emptied before the fade, so a highlight shown meanwhile gets other squares and the
  // fading ones go back to the pool by themselves.
  for (const engine::Ref<SceneObject>& cell : std::exchange(_currentShapeCells, {})) {
    Tween::Fade(cell->Get<SpriteRenderer>(), 0, _fadeDuration).OnComplete(cell, [cell] {
      Recycle(cell);
    });
  }
}

void GridShapeHighlighter::OnStart() {
  if (!_line->Owner()->IsActiveSelf()) return;
  _line->SetPointCount(0);
  // UpdateShapePosition passes world positions.
  _line->SetUsesWorldSpace(true);
}

std::vector<GridCell> GridShapeHighlighter::Outline(const std::vector<GridCell>& cells) {
  struct Column {
    int low, high;
  };
  // Sorted by x, as the walk to the right and back needs. Only the lowest and highest row of a
  // column are kept, so a gap inside it would be covered.
  std::map<int, Column> columns;
  for (GridCell cell : cells) {
    auto [column, isNew] = columns.try_emplace(cell.x, cell.y, cell.y);
    column->second = {std::min(column->second.low, cell.y), std::max(column->second.high, cell.y)};
  }
  if (columns.empty()) return {};

  std::vector<GridCell> corners;
  // Along the top to the right, then along the bottom back.
  int edge = columns.begin()->second.low;
  for (auto [x, column] : columns) {
    if (edge == column.high + 1) continue;
    corners.insert(corners.end(), {{x, edge}, {x, column.high + 1}});
    edge = column.high + 1;
  }
  for (auto column = columns.rbegin(); column != columns.rend(); ++column) {
    auto [x, rows] = *column;
    if (edge == rows.low) continue;
    corners.insert(corners.end(), {{x + 1, edge}, {x + 1, rows.low}});
    edge = rows.low;
  }
  corners.push_back(corners.front());
  return corners;
}

void GridShapeHighlighter::UpdateShapePosition(bool isValid, GridCell cell, const GridShapeBuilder*,
                                               const GridFurnitureHolder* holder) {
  _line->Owner()->SetActive(true);
  std::vector<engine::Vec3> points;
  for (GridCell corner : Outline(
           holder->CurrentSkin()->Shape().GetTransformedCoordinates(cell, holder->IsFlipped()))) {
    points.push_back(GridSystem::CellToWorld(corner));
  }
  _line->SetPoints(std::move(points));
  _line->SetColor(ColorFor(isValid));
}

void GridShapeHighlighter::HideHighlight() {
  _line->Owner()->SetActive(false);
}

}  // namespace house_activities
