/*
 * Runs a wipe through the shared transition controller and, independently of it, draws this
 * component's own material while its "_Threshold" is above zero.
 */
#include "toolkit/camera/CameraFade.h"

#include "engine/graphics/DrawList.h"
#include "framework/start/TransitionController.h"
#include "framework/tools/Tovra.h"

namespace toolkit {

void CameraFade::Fade() {
  engine::Ref<framework::TransitionController> transitions = framework::Tovra::Transitions();
  if (!transitions) return;
  transitions->FadeIn(3, [transitions] { transitions->FadeOut(0.5f); });
}

void CameraFade::OnCreate() {
  // A material set beforehand stays. Otherwise the stock wipe is copied, so this component changes
  // its own instance.
  if (!fadeMaterial) fadeMaterial = std::make_shared<engine::Material>(engine::Material::Wipe());
}

void CameraFade::DrawOverlay(engine::DrawList& list) {
  if (fadeMaterial && fadeMaterial->GetFloat("_Threshold") > 0) list.AddWipe(*fadeMaterial);
}

ENGINE_TYPE(CameraFade) {
  type.Base<engine::Component>();
  ENGINE_METHODS(Fade);
}

}  // namespace toolkit
