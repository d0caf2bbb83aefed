#pragma once

#include "engine/core/BoundEvent.h"
#include "engine/core/Component.h"

namespace toolkit {

// Raises events when its object is shown and hidden.
class SceneNodeListener : public engine::Component {
 public:
  engine::BoundEvent<> Enabled, Disabled;

  void OnEnable() override { Enabled.Invoke(); }
  void OnDisable() override { Disabled.Invoke(); }
};

}  // namespace toolkit
