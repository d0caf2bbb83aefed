/*
 * Declares the link that lets screens drive the grid editor through messages instead of calls. One
 * group of handlers takes requests from the bus, the other takes the drawer's reports, and both
 * work on the same drawer.
 */
#pragma once

#include "house_activities/grid/GridEvents.h"
#include "house_activities/grid/GridShapeDrawer.h"

namespace house_activities {

// Carries messages between the house's editor and its screens.
class GridBuildBridge : public engine::Component, public toolkit::IEventPublisher {
 public:
  // The last one created; none without a house.
  static GridBuildBridge* Instance();
  GridShapeDrawer* Drawer() const { return _drawer; }

  // Makes the subscriptions; before it runs, no handler below is called.
  void OnCreate() override;

 private:
  ENGINE_DESCRIBED(GridBuildBridge);
  using Publisher = toolkit::IEventPublisher;

  // Requests from the bus. Changing a message type here changes what the handler listens to.
  void OnGridClicked(Publisher*, const GridEvents::GridClicked& message);
  void OnGridDragged(Publisher*, const GridEvents::GridDragged& message);
  void OnGridDragEnded(Publisher*, const GridEvents::GridDragEnded&);
  void OnSkinDragged(Publisher*, const GridEvents::GridSkinItemDragged& message);
  void OnToggleLayer(Publisher*, const GridEvents::ToggleLayerClicked& message);
  void OnHouseStateChanged(Publisher*, const GridEvents::HouseStateChanged& message);
  void OnClearRoom(Publisher*, const GridEvents::ClearRoomClicked& message);
  void OnConfirm(Publisher*, const GridEvents::ConfirmBuildFurnitureClicked&);
  void OnRemove(Publisher*, const GridEvents::RemoveFurnitureClicked&);
  void OnMirror(Publisher*, const GridEvents::MirrorFurnitureClicked&);
  void OnDrawGhost(Publisher*, const GridEvents::DrawGridGhostTriggered& message);
  void OnRemoveGhost(Publisher*, const GridEvents::RemoveGhostTriggered&);

  // Reports from the drawer, and for the layer from its builder. The parameters must fit those
  // events.
  void OnFurnitureSelected(GridFurnitureHolder* holder);
  void OnFurnitureDeselected();
  void OnFurnitureMoved(GridFurnitureHolder* holder);
  void OnLayerChanged(GridShapeBuilder::LayerSelection layer);

  // Filled through ENGINE_FIELDS and needed by the time OnCreate runs.
  engine::Ref<GridShapeDrawer> _drawer;
};

}  // namespace house_activities
