#pragma once

#include "engine/core/Component.h"

namespace engine {
class Picture;
}

namespace monetisation {

// Covers the screen for two frames, as a camera does.
class FlashEffect : public engine::Component {
 public:
  // The one that started last.
  static FlashEffect* Instance();

  void MakeFlash() { StartRoutine(MakeFlashCo()); }
  engine::Routine MakeFlashCo();

  void OnStart() override;

 private:
  ENGINE_DESCRIBED(FlashEffect);
  engine::Ref<engine::Picture> spriteIMG;  // the object's own when none is set
};

}  // namespace monetisation
