/*
 * Picks one set of pillows by the furniture's level, each time the item's skin changes. The skin
 * itself is not looked at.
 */
#include "sim/visuals/PillowsController.h"

#include <algorithm>

namespace sim {

ENGINE_TYPE(PillowsController) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_furnitureSource, _pillowSettings);
}

void PillowsController::OnStart() {
  if (!_furnitureSource || !_furnitureSource->FurnitureData()) return;
  _furnitureSource->FurnitureData()->SkinChanged.Add(this, &PillowsController::OnSkinChanged);
}

// A level beyond the list has the last pillows.
void PillowsController::OnSkinChanged(inn::FurnitureSkinData*) {
  int last = static_cast<int>(_pillowSettings.size()) - 1;
  // With three entries, level 1 picks entry 1 and level 5 picks entry 2. An empty list makes last
  // -1, and the loop does not run.
  int level = std::min(_furnitureSource->FurnitureData()->CurrentLevel(), last);
  for (int i = 0; i <= last; ++i) {
    if (auto& pillows = _pillowSettings[static_cast<size_t>(i)]) pillows->SetActive(i == level);
  }
}

}  // namespace sim
