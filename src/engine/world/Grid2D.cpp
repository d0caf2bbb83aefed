/*
 * Converts between world points and whole cells by way of the owner's local space, so the object's
 * position, rotation and scale carry over to the grid.
 */
#include "engine/world/Grid2D.h"

namespace engine {

ENGINE_TYPE(GridCell) {
  ENGINE_FIELDS(x, y);
  type.FromNumbers();
}

ENGINE_TYPE(Grid2D) {
  type.Base<Component>();
  ENGINE_FIELDS(_cellSize);
}

GridCell Grid2D::CellAt(Vec3 world) const {
  Vec3 local = Owner()->WorldMatrix().Inverse().Point(world);
  // A plain cast would round toward zero: with cells 1 wide, local x of -0.2 has to give cell -1,
  // not 0.
  return {static_cast<int>(std::floor(local.x / _cellSize.x)),
          static_cast<int>(std::floor(local.y / _cellSize.y))};
}

Vec3 Grid2D::CornerOf(GridCell cell) const {
  return Owner()->WorldMatrix().Point(Vec2{static_cast<float>(cell.x), static_cast<float>(cell.y)} *
                                      _cellSize);
}

Vec3 Grid2D::CenterOf(GridCell cell) const {
  return Owner()->WorldMatrix().Point(
      Vec2{static_cast<float>(cell.x) + 0.5f, static_cast<float>(cell.y) + 0.5f} * _cellSize);
}

}  // namespace engine
