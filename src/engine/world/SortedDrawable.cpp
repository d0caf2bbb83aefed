#include "engine/world/SortedDrawable.h"

namespace engine {

ENGINE_ENUM(MaskInteraction, None, VisibleInsideMask, VisibleOutsideMask);

ENGINE_TYPE(SortedDrawable) {
  type.Base<Component>();
  type.Field("_sortingLayer", &SortedDrawable::_sortingLayer);
  type.Field("_sortingOrder", &SortedDrawable::_sortingOrder);
  type.Field("_maskInteraction", &SortedDrawable::_maskInteraction);
}

}  // namespace engine
