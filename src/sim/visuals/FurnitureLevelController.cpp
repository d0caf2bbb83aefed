/*
 * Switches decorations on or off by a furniture item's level, then passes the level on through
 * LevelUpdated.
 */
#include "sim/visuals/FurnitureLevelController.h"

namespace sim {

ENGINE_TYPE(FurnitureLevelController) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(LevelUpdated, _furniture, _levels);
}

void FurnitureLevelController::OnStart() {
  if (!_furniture) return;
  _furniture->LevelChanged.Add(this, &FurnitureLevelController::OnLevelChanged);
  // Applies the level that the item already has.
  OnLevelChanged(_furniture);
}

void FurnitureLevelController::OnLevelChanged(inn::FurnitureData* furniture) {
  int level = furniture->CurrentLevel();
  for (int i = 0; i < static_cast<int>(_levels.size()); ++i) {
    // Levels count from 0: level 1 shows entries 0 and 1.
    if (auto& decoration = _levels[static_cast<size_t>(i)]) decoration->SetActive(i <= level);
  }
  LevelUpdated.Invoke(level);
}

}  // namespace sim
