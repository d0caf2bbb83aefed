#pragma once

#include "house_activities/HouseState.h"
#include "house_activities/grid/GridShapeBuilder.h"
#include "toolkit/core/EventBus.h"

namespace engine {
struct PointerEvent;
}

// What the house's screens and its editor tell each other. Positions are those of the screen.
namespace house_activities::GridEvents {

using toolkit::IEvent;

// Touches on the grid. `UseOffset`: the item keeps its place under the finger.
struct GridClicked : IEvent {
  const engine::PointerEvent* EventData = nullptr;
  bool UseOffset = false;
};
struct GridDragged : IEvent {
  const engine::PointerEvent* EventData = nullptr;
};
struct GridDragEnded : IEvent {};
// An item was taken out of the catalog.
struct GridSkinItemDragged : IEvent {
  engine::Ref<GridSkinData> SkinData;
  engine::Vec2 PointerPosition;
};

// News of the editor.
struct FurnitureSelected : IEvent {
  engine::Ref<GridFurnitureHolder> Holder;
};
struct FurnitureDeselected : IEvent {};
struct FurnitureMoved : IEvent {
  engine::Ref<GridFurnitureHolder> Holder;
};
// A drag has ended, maybe with nothing in hand.
struct FurniturePlaced : IEvent {
  engine::Ref<GridFurnitureHolder> Holder;
};
struct GridLayerChanged : IEvent {
  GridShapeBuilder::LayerSelection LayerSelection = GridShapeBuilder::LayerSelection::None;
};

// The screen's buttons.
struct HouseStateChanged : IEvent {
  HouseState State = HouseState::Idle;
};
struct ToggleLayerClicked : IEvent {
  GridSystem::SurfaceType SurfaceType = GridSystem::SurfaceType::None;
};
struct ClearRoomClicked : IEvent {
  bool ForceSave = false;
};
struct ConfirmBuildFurnitureClicked : IEvent {};
struct RemoveFurnitureClicked : IEvent {};
struct MirrorFurnitureClicked : IEvent {};

// What a tutorial allows and shows.
struct GridBuildOptionsChanged : IEvent {
  bool AllowRemove = true, AllowMirror = true, AllowConfirm = true;
};
struct HouseEditionButtonsAvailabilityChanged : IEvent {
  bool Available = true;
};
struct DrawGridGhostTriggered : IEvent {
  engine::Ref<GridSkinData> SkinData;
  GridCell Cell;
};
struct RemoveGhostTriggered : IEvent {};

}  // namespace house_activities::GridEvents
