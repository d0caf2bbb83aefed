/*
 * Switches scene objects on and off for events that call it by name, and calls `HideGo` in a frame
 * where back is pressed.
 */
#include "toolkit/HideShowGO.h"

#include "engine/app/Input.h"

namespace toolkit {

void HideShowGO::HideSceneNode(engine::Ref<engine::SceneObject> object) {
  // An empty reference is passed over, so an event without an object does nothing.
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
  type.Field("goToHideOnEscape", &HideShowGO::goToHideOnEscape);
  type.Method("HideSceneNode", &HideShowGO::HideSceneNode);
  type.Method("ShowSceneNode", &HideShowGO::ShowSceneNode);
  type.Method("ShowGO", &HideShowGO::ShowGO);
  type.Method("HideGo", &HideShowGO::HideGo);
}

}  // namespace toolkit
