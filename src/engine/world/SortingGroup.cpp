#include "engine/world/SortingGroup.h"

namespace engine {

ENGINE_TYPE(SortingGroup) {
  type.Base<Component>();
  type.Field("_sortingLayer", &SortingGroup::_sortingLayer);
  type.Field("_sortingOrder", &SortingGroup::_sortingOrder);
}

}  // namespace engine
