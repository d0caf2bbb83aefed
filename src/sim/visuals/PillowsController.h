#pragma once

#include <vector>

#include "sim/visuals/FurnitureSource.h"

namespace sim {

// Shows the pillows of the furniture's level, and no others.
class PillowsController : public engine::Component {
 public:
  void OnStart() override;

 private:
  ENGINE_DESCRIBED(PillowsController);
  void OnSkinChanged(inn::FurnitureSkinData* skin);

  engine::Ref<FurnitureSource> _furnitureSource;
  std::vector<engine::Ref<engine::SceneObject>> _pillowSettings;
};

}  // namespace sim
