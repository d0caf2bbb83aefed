#pragma once

#include "toolkit/widgets/CustomGrid.h"

namespace screens {

// A grid without rows: a layout of its own arranges the items.
class SimpleCustomGrid : public toolkit::CustomGrid {
 public:
  void ClearGrid() override;
  engine::SceneObject* AddItemToGrid() override;
};

}  // namespace screens
