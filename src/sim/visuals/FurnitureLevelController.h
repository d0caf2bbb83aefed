#pragma once

#include <vector>

#include "engine/core/BoundEvent.h"
#include "inn/catalog/FurnitureData.h"

namespace sim {

// Shows the decorations of an item's level and of all lower ones.
class FurnitureLevelController : public engine::Component {
 public:
  engine::BoundEvent<int> LevelUpdated;

  void OnStart() override;

 private:
  ENGINE_DESCRIBED(FurnitureLevelController);
  void OnLevelChanged(inn::FurnitureData* furniture);

  engine::Ref<inn::FurnitureData> _furniture;
  std::vector<engine::Ref<engine::SceneObject>> _levels;
};

}  // namespace sim
