#pragma once

#include "engine/core/Component.h"

namespace toolkit {

// Shows and hides objects for authored events; the back key hides one of them.
class HideShowGO : public engine::Component {
 public:
  void HideSceneNode(engine::Ref<engine::SceneObject> object);
  void ShowSceneNode(engine::Ref<engine::SceneObject> object);
  void ShowGO() { ShowSceneNode(goToHideOnEscape); }
  void HideGo() { HideSceneNode(goToHideOnEscape); }

  void OnFrame() override;

 private:
  ENGINE_DESCRIBED(HideShowGO);
  engine::Ref<engine::SceneObject> goToHideOnEscape;
};

}  // namespace toolkit
