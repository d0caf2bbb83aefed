#pragma once

#include "engine/core/Component.h"

namespace framework {

// Base of the framework's tools: pop-ups, audio, ads, cheats... `Init` may be called twice.
class TovraToolManager : public engine::Component {
 public:
  virtual void Init() = 0;
};

}  // namespace framework
