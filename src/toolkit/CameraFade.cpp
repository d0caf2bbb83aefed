/*
 * Fades through the framework's transitions, in over 3 and then out over 0.5. Apart from that it
 * draws a wipe of its own while the material's `_Threshold` is above zero.
 */
#include "toolkit/CameraFade.h"

#include "engine/graphics/DrawList.h"
#include "framework/Tovra.h"
#include "framework/TransitionController.h"

namespace toolkit {

void CameraFade::Fade() {
  engine::Ref<framework::TransitionController> transitions = framework::Tovra::Transitions();
  if (!transitions) return;
  // The callback holds its own reference, since the local one ends with this method.
  transitions->FadeIn(3, [transitions] { transitions->FadeOut(0.5f); });
}

void CameraFade::OnCreate() {
  if (!fadeMaterial) fadeMaterial = std::make_shared<engine::Material>(engine::Material::Wipe());
}

void CameraFade::DrawOverlay(engine::DrawList& list) {
  if (fadeMaterial && fadeMaterial->GetFloat("_Threshold") > 0) list.AddWipe(*fadeMaterial);
}

ENGINE_TYPE(CameraFade) {
  type.Base<engine::Component>();
  type.Method("Fade", &CameraFade::Fade);
}

}  // namespace toolkit
