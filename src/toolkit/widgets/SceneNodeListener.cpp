/*
 * Describes the component to the engine, with both events as fields.
 */
#include "toolkit/widgets/SceneNodeListener.h"

namespace toolkit {

ENGINE_TYPE(SceneNodeListener) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(Enabled, Disabled);
}

}  // namespace toolkit
