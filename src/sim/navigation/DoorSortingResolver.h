#pragma once

#include <string>

#include "engine/core/Component.h"

namespace sim {

// Where a part of a door is drawn.
struct DoorSortings {
  std::string SortingLayerName = "Default";
  int SortingOrder = 0;
};

// Puts each new look of a door into the drawing order of its place. Bind `OnSkinLoaded` to the
// furniture holder's `SkinLoaded`.
class DoorSortingResolver : public engine::Component {
 public:
  void OnSkinLoaded(engine::SceneObject* door);

 private:
  ENGINE_DESCRIBED(DoorSortingResolver);
  DoorSortings _frameSorting, _closedSorting, _openSorting;
};

}  // namespace sim
