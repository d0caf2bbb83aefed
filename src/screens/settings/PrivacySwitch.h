#pragma once

#include "engine/core/Component.h"

namespace screens {

class BWToggle;

// Keeps a switch on while the player's data may be processed.
class PrivacySwitch final : public engine::Component {
 public:
  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(PrivacySwitch);
  engine::Ref<BWToggle> _toggle;
};

}  // namespace screens
