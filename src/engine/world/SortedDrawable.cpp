/*
 * Lists the mask choices and the authored fields that all sorted drawables share.
 */
#include "engine/world/SortedDrawable.h"

namespace engine {

ENGINE_ENUM(MaskInteraction, None, VisibleInsideMask, VisibleOutsideMask);

ENGINE_TYPE(SortedDrawable) {
  type.Base<Component>();
  ENGINE_FIELDS(_sortingLayer, _sortingOrder, _maskInteraction);
}

}  // namespace engine
