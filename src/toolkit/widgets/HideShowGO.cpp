/*
 * Switches objects on and off for authored events and ignores empty references. The back key is
 * polled each frame and takes the same path as HideGo.
 */
#include "toolkit/widgets/HideShowGO.h"

#include "engine/app/Input.h"

namespace toolkit {

void HideShowGO::HideSceneNode(engine::Ref<engine::SceneObject> object) {
  if (object) object->SetActive(false);
}

void HideShowGO::ShowSceneNode(engine::Ref<engine::SceneObject> object) {
  if (object) object->SetActive(true);
}

void HideShowGO::OnFrame() {
  if (engine::Input::BackDown()) HideGo();
}

ENGINE_TYPE(HideShowGO) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(goToHideOnEscape);
  ENGINE_METHODS(HideSceneNode, ShowSceneNode, ShowGO, HideGo);
}

}  // namespace toolkit
