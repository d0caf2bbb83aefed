/*
 * Hands three authored pairs of layer and order to the door controller found in a newly loaded
 * look: one for the frame, one for the closed door, one for the open door. A null door, or one
 * without a controller, is left alone.
 */
#include "sim/navigation/DoorSortingResolver.h"

#include "sim/navigation/DoorController.h"

namespace sim {

ENGINE_TYPE(DoorSortings) {
  ENGINE_FIELDS(SortingLayerName, SortingOrder);
}
ENGINE_TYPE(DoorSortingResolver) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_frameSorting, _closedSorting, _openSorting);
  ENGINE_METHODS(OnSkinLoaded);
}

void DoorSortingResolver::OnSkinLoaded(engine::SceneObject* door) {
  auto* controller = door ? door->GetInChildren<DoorController>(true) : nullptr;
  if (!controller) return;
  controller->SetFrameSorting(_frameSorting.SortingLayerName, _frameSorting.SortingOrder);
  controller->SetDoorClosedSorting(_closedSorting.SortingLayerName, _closedSorting.SortingOrder);
  controller->SetDoorOpenSorting(_openSorting.SortingLayerName, _openSorting.SortingOrder);
}

}  // namespace sim
