#pragma once

#include "engine/core/Component.h"

namespace sim {

// Tells the report of a played session how the inn fares.
class InnReport final : public engine::Component {
 public:
  void OnCreate() override;
};

}  // namespace sim
