#pragma once

#include <string>
#include <vector>

#include "house_activities/grid/GridFurnitureHolder.h"

namespace house_activities {

struct GridSaveCell {
  int x = 0, y = 0, z = 0;
};

// One item as the house file keeps it.
struct GridShapeInfo {
  GridShapeInfo() = default;
  explicit GridShapeInfo(GridFurnitureHolder* holder);
  void RefreshInstanceProperties();
  GridCell Cell() const { return {OriginCell.x, OriginCell.y}; }

  // None for an item that this version of the game doesn't know; its record stays as it is.
  engine::Ref<GridFurnitureHolder> Holder;
  std::string ID;
  GridSaveCell OriginCell;
  int Orientation = 1;  // -1 when mirrored
};

// The layout of the house.
struct GridSaveData {
  std::vector<GridShapeInfo> Furniture;

  void RefreshFurniture(const GridFurnitureHolder* holder);

  // Everything that can be read of the file; nothing of a missing one. What saving the layout again
  // would lose is kept in a copy beside it, "<path>.kept".
  static GridSaveData Load(const std::string& path);
};

}  // namespace house_activities
