/*
 * Registers color and raycastTarget as described fields; tint is not among them.
 */
#include "engine/ui/Graphic.h"

namespace engine {

ENGINE_TYPE(Graphic) {
  type.Base<Component>();
  ENGINE_FIELDS(color, raycastTarget);
}

}  // namespace engine
