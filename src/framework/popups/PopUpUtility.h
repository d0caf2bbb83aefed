#pragma once

#include "engine/core/BoundEvent.h"
#include "framework/popups/NavigationItem.h"

namespace framework {

// Opens itself when its object is activated, apart from the navigation's stack.
class PopUpUtility final : public NavigationItem {
 public:
  engine::BoundEvent<> Closed;

  void OnCloseClicked() { Close(); }

  void OnEnable() override;
  void OnDisable() override { Closed.Invoke(); }
};

}  // namespace framework
