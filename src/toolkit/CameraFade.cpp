#include "toolkit/CameraFade.h"

#include "framework/Tovra.h"
#include "framework/TransitionController.h"

namespace toolkit {

void CameraFade::Fade() {
  engine::Ref<framework::TransitionController> transitions = framework::Tovra::Transitions();
  if (!transitions) return;
  transitions->FadeIn(3, [transitions] { transitions->FadeOut(0.5f); });
}

ENGINE_TYPE(CameraFade) {
  type.Base<engine::Component>();
  type.Method("Fade", &CameraFade::Fade);
}

}  // namespace toolkit
