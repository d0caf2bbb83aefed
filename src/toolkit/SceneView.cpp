/*
 * Hands its settings to the `CameraDrag` beside it at the start, if there is one.
 */
#include "toolkit/SceneView.h"

#include "engine/core/SceneObject.h"
#include "toolkit/CameraDrag.h"

namespace toolkit {

ENGINE_TYPE(SceneView) {
  type.Base<engine::Component>();
  type.Field("_settings", &SceneView::_settings);
}

void SceneView::OnStart() {
  if (auto* drag = Get<CameraDrag>()) drag->Initialize(_settings);
}

}  // namespace toolkit
