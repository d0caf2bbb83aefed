#pragma once

#include <compare>

#include "engine/core/Component.h"

namespace engine {

struct GridCell {
  int x = 0, y = 0;
  auto operator<=>(const GridCell&) const = default;
};

// Even cells in the object's xy plane; cell (0, 0) has its lower left corner at the origin.
class Grid2D : public Component {
 public:
  Vec2 CellSize() const { return _cellSize; }
  void SetCellSize(Vec2 size) { _cellSize = size; }

  // The cell around a world point, negative ones too.
  GridCell CellAt(Vec3 world) const;
  Vec3 CornerOf(GridCell cell) const;
  Vec3 CenterOf(GridCell cell) const;

 private:
  ENGINE_DESCRIBED(Grid2D);
  Vec2 _cellSize{1, 1};
};

}  // namespace engine
