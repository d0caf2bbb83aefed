/*
 * Registers `Enabled` and `Disabled` as fields of the component.
 */
#include "toolkit/SceneNodeListener.h"

namespace toolkit {

ENGINE_TYPE(SceneNodeListener) {
  type.Base<engine::Component>();
  type.Field("Enabled", &SceneNodeListener::Enabled);
  type.Field("Disabled", &SceneNodeListener::Disabled);
}

}  // namespace toolkit
