#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "house_activities/grid/GridShape.h"

namespace engine {
class LineRenderer;
}

namespace house_activities {

class GridFurnitureHolder;
class GridShapeBuilder;

// Shows the cells that an item would take, in the colour that tells whether it may.
class GridHighlighter : public engine::Component {
 public:
  virtual void UpdateShapePosition(bool isValid, GridCell cell, const GridShapeBuilder* builder,
                                   const GridFurnitureHolder* holder) = 0;
  virtual void HideHighlight() = 0;

 protected:
  ENGINE_DESCRIBED(GridHighlighter);
  engine::Color ColorFor(bool isValid) const {
    return isValid ? _availableColor : _unavailableColor;
  }

  engine::Color _availableColor{0, 1, 0, 1};
  engine::Color _unavailableColor{1, 0, 0, 1};
};

// A square on each cell.
class GridCellHighlighter : public GridHighlighter {
 public:
  void UpdateShapePosition(bool isValid, GridCell cell, const GridShapeBuilder* builder,
                           const GridFurnitureHolder* holder) override;
  void HideHighlight() override;

 private:
  ENGINE_DESCRIBED(GridCellHighlighter);
  void FitTo(const GridShape& shape);

  engine::Ref<engine::SceneObject> _cellTemplate;
  float _cellSize = 0.5f;  // of a grid cell
  float _fadeDuration = 0.1f;
  std::vector<engine::Ref<engine::SceneObject>> _currentShapeCells;
  engine::Ref<const GridShape> _lastShape;
};

// A line around all of them.
class GridShapeHighlighter : public GridHighlighter {
 public:
  void UpdateShapePosition(bool isValid, GridCell cell, const GridShapeBuilder* builder,
                           const GridFurnitureHolder* holder) override;
  void HideHighlight() override;
  void OnStart() override;

  // The corners around cells whose columns have no gaps; the last one is the first.
  static std::vector<GridCell> Outline(const std::vector<GridCell>& cells);

 private:
  ENGINE_DESCRIBED(GridShapeHighlighter);
  engine::Ref<engine::LineRenderer> _line;
};

}  // namespace house_activities
