#pragma once

#include "engine/core/Component.h"

namespace framework {

// Has the save ready before anything else of the scene starts, then removes its own object.
class SaveManagerInitializator : public engine::Component {
 public:
  void OnCreate() override;
  void OnStart() override;
};

}  // namespace framework
