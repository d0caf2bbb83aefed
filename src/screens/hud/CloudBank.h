#pragma once

#include "engine/core/Component.h"

namespace screens {

// Lies behind the lower buttons, and covers the floors there once the view is high above the
// ground: nobody is half hidden between the buttons.
class CloudBank final : public engine::Component {
 public:
  void OnLateFrame() override;

 private:
  ENGINE_DESCRIBED(CloudBank);
  // Of the view's lower edge, in the world: where the clouds begin to rise, and where they have.
  float _firstHeight = 0, _lastHeight = 1;
};

}  // namespace screens
