#pragma once

#include "engine/core/Component.h"

namespace sim {

class NavigationControllerBase;

// Ends the stay of whoever reaches the exit. Bind it to an arrival event of the exit area.
class ExitPointArrival : public engine::Component {
 public:
  void OnNavigatorArrived(NavigationControllerBase* navigator);
};

}  // namespace sim
