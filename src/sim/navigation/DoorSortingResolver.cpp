#include "sim/navigation/DoorSortingResolver.h"

#include "sim/navigation/DoorController.h"

namespace sim {

ENGINE_TYPE(DoorSortings) {
  type.Field("SortingLayerName", &DoorSortings::SortingLayerName);
  type.Field("SortingOrder", &DoorSortings::SortingOrder);
}
ENGINE_TYPE(DoorSortingResolver) {
  type.Base<engine::Component>();
  type.Field("_frameSorting", &DoorSortingResolver::_frameSorting);
  type.Field("_closedSorting", &DoorSortingResolver::_closedSorting);
  type.Field("_openSorting", &DoorSortingResolver::_openSorting);
  type.Method("OnSkinLoaded", &DoorSortingResolver::OnSkinLoaded);
}

void DoorSortingResolver::OnSkinLoaded(engine::SceneObject* door) {
  auto* controller = door ? door->GetInChildren<DoorController>(true) : nullptr;
  if (!controller) return;
  controller->SetFrameSorting(_frameSorting.SortingLayerName, _frameSorting.SortingOrder);
  controller->SetDoorClosedSorting(_closedSorting.SortingLayerName, _closedSorting.SortingOrder);
  controller->SetDoorOpenSorting(_openSorting.SortingLayerName, _openSorting.SortingOrder);
}

}  // namespace sim
