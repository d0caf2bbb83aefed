#pragma once

#include "engine/ui/CanvasGroup.h"
#include "toolkit/core/StageSingleton.h"

namespace toolkit {

// Covers the whole screen softly, and uncovers it.
class Fader : public StageSingleton<Fader> {
 public:
  // To the cover.
  void FadeOut();
  // Back to the game.
  void FadeIn();

 protected:
  void InitializeSingleton() override { SetAsPersistentSingleton(); }

 private:
  ENGINE_DESCRIBED(Fader);
  void Start(float from, float to, float seconds);
  engine::Routine Fade(float from, float to, float seconds);

  engine::Ref<engine::CanvasGroup> _canvasGroup;
  engine::RoutineHandle _fade;
};

}  // namespace toolkit
