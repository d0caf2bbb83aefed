/*
 * Lists the group's authored fields; `_scope` is left out, as it belongs to one picture only.
 */
#include "engine/world/SortingGroup.h"

namespace engine {

ENGINE_TYPE(SortingGroup) {
  type.Base<Component>();
  ENGINE_FIELDS(_sortingLayer, _sortingOrder);
}

}  // namespace engine
