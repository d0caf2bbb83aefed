#pragma once

#include "engine/core/BoundEvent.h"
#include "engine/core/Component.h"

namespace screens {

// Explains the sponsors' offers before they open. They are not for minors.
class OfferwallConfirmationView final : public engine::Component {
 public:
  engine::BoundEvent<> IsMinor;

  void OnOpenOfferwallClicked();

  void OnEnable() override;
};

}  // namespace screens
