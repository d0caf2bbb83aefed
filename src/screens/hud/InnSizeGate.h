#pragma once

#include <vector>

#include "engine/core/Component.h"

namespace screens {

// Shows objects once the inn's rooms hold that many guests.
class InnSizeGate final : public engine::Component {
 public:
  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(InnSizeGate);
  engine::Routine Watch();

  int _minCapacity = 3;
  std::vector<engine::Ref<engine::SceneObject>> _objects;
};

}  // namespace screens
