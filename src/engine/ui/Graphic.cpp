#include "engine/ui/Graphic.h"

namespace engine {

ENGINE_TYPE(Graphic) {
  type.Base<Component>();
  type.Field("color", &Graphic::color);
  type.Field("raycastTarget", &Graphic::raycastTarget);
}

}  // namespace engine
