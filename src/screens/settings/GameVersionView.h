/*
 * Writes the game's version into a label each time the component is enabled.
 */
#pragma once

#include "engine/core/Component.h"

namespace engine {
class Label;
}

namespace screens {

class GameVersionView : public engine::Component {
 public:
  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(GameVersionView);
  engine::Ref<engine::Label> _txtVersion;
};

}  // namespace screens
