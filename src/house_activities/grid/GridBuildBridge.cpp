/*
 * Translates between the event bus and the grid drawer. Requests from the screens arrive as bus
 * messages and become calls on the drawer; what the drawer and its builder report goes back out as
 * messages. The types published here differ from those subscribed to, so the bridge never answers
 * itself. It keeps no editing state, only the drawer and the shared reference to the latest
 * bridge.
 */
#include "house_activities/grid/GridBuildBridge.h"

#include "engine/ui/PointerEvent.h"

namespace house_activities {

using namespace GridEvents;
using toolkit::EventBus;

ENGINE_TYPE(GridBuildBridge) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_drawer);
}

namespace {

struct Shared {
  engine::Ref<GridBuildBridge> instance;
};

// Turns a finger's place on the screen into a point on the plane the drawer works with. Needs a
// main camera.
engine::Vec3 PointOf(engine::Vec2 finger) {
  return engine::Camera::Main()->ScreenToPlane(finger);
}

}  // namespace

GridBuildBridge* GridBuildBridge::Instance() {
  return engine::State<Shared>().instance;
}

void GridBuildBridge::OnCreate() {
  // A later bridge replaces an earlier one here without ending the earlier one's subscriptions.
  engine::State<Shared>().instance = this;
  EventBus& bus = EventBus::Instance();
  // The handler's parameter type decides which message it receives. A new handler does nothing
  // until it is added to this list.
  bus.SubscribeListener(this, &GridBuildBridge::OnGridClicked);
  bus.SubscribeListener(this, &GridBuildBridge::OnGridDragged);
  bus.SubscribeListener(this, &GridBuildBridge::OnGridDragEnded);
  bus.SubscribeListener(this, &GridBuildBridge::OnSkinDragged);
  bus.SubscribeListener(this, &GridBuildBridge::OnToggleLayer);
  bus.SubscribeListener(this, &GridBuildBridge::OnHouseStateChanged);
  bus.SubscribeListener(this, &GridBuildBridge::OnClearRoom);
  bus.SubscribeListener(this, &GridBuildBridge::OnConfirm);
  bus.SubscribeListener(this, &GridBuildBridge::OnRemove);
  bus.SubscribeListener(this, &GridBuildBridge::OnMirror);
  bus.SubscribeListener(this, &GridBuildBridge::OnDrawGhost);
  bus.SubscribeListener(this, &GridBuildBridge::OnRemoveGhost);
  // The drawer and its builder must already be there, as both are used without a check.
  _drawer->FurnitureSelected.Add(this, &GridBuildBridge::OnFurnitureSelected);
  _drawer->FurnitureDeselected.Add(this, &GridBuildBridge::OnFurnitureDeselected);
  _drawer->FurnitureMoved.Add(this, &GridBuildBridge::OnFurnitureMoved);
  _drawer->Builder()->LayerChanged.Add(this, &GridBuildBridge::OnLayerChanged);
}

void GridBuildBridge::OnGridClicked(Publisher*, const GridClicked& message) {
  // A drag holds the item where the finger went down, not where it had moved far enough.
  const engine::PointerEvent& event = *message.EventData;
  // If the finger went down at (100, 100) and has moved to (130, 100), a drag picks at the first
  // point and a plain click at the second.
  _drawer->SelectFurniture(PointOf(message.UseOffset ? event.pressPosition : event.position),
                           message.UseOffset);
}

void GridBuildBridge::OnGridDragged(Publisher*, const GridDragged& message) {
  _drawer->UpdatePreviewPosition(PointOf(message.EventData->position));
}

void GridBuildBridge::OnGridDragEnded(Publisher*, const GridDragEnded&) {
  _drawer->PLaceFurniture();
  // The holder is read after placing, so listeners get whatever the drawer holds once the
  // placement is done.
  EventBus::Instance().PublishEvent(this, FurniturePlaced{.Holder = _drawer->CurrentHolder()});
}

void GridBuildBridge::OnSkinDragged(Publisher*, const GridSkinItemDragged& message) {
  // The pointer position is passed on as it came, without PointOf, unlike clicks and drags on the
  // grid.
  _drawer->SpawnNewItem(message.SkinData, message.PointerPosition);
}

void GridBuildBridge::OnToggleLayer(Publisher*, const ToggleLayerClicked& message) {
  _drawer->SelectLayer(message.SurfaceType);
}

void GridBuildBridge::OnHouseStateChanged(Publisher*, const HouseStateChanged& message) {
  // Any state other than Editing switches editing off.
  _drawer->SetEditingState(message.State == HouseState::Editing);
}

void GridBuildBridge::OnClearRoom(Publisher*, const ClearRoomClicked& message) {
  _drawer->ClearRoom(message.ForceSave);
}

void GridBuildBridge::OnConfirm(Publisher*, const ConfirmBuildFurnitureClicked&) {
  _drawer->ConfirmBuildFurniture();
}

void GridBuildBridge::OnRemove(Publisher*, const RemoveFurnitureClicked&) {
  _drawer->RemoveFurniture();
}

void GridBuildBridge::OnMirror(Publisher*, const MirrorFurnitureClicked&) {
  _drawer->MirrorFurniture();
}

void GridBuildBridge::OnDrawGhost(Publisher*, const DrawGridGhostTriggered& message) {
  _drawer->DrawGhostAtPosition(message.Cell, message.SkinData);
}

void GridBuildBridge::OnRemoveGhost(Publisher*, const RemoveGhostTriggered&) {
  _drawer->RemoveCurrentGhost();
}

void GridBuildBridge::OnFurnitureSelected(GridFurnitureHolder* holder) {
  // Sent when the drawer reports a selection, not when a click arrives, so a click that selects
  // nothing need not produce it.
  EventBus::Instance().PublishEvent(this, FurnitureSelected{.Holder = holder});
}

void GridBuildBridge::OnFurnitureDeselected() {
  EventBus::Instance().PublishEvent(this, FurnitureDeselected{});
}

void GridBuildBridge::OnFurnitureMoved(GridFurnitureHolder* holder) {
  EventBus::Instance().PublishEvent(this, FurnitureMoved{.Holder = holder});
}

void GridBuildBridge::OnLayerChanged(GridShapeBuilder::LayerSelection layer) {
  // Comes from the builder, not from OnToggleLayer, so screens hear of a layer change whichever
  // call caused it.
  EventBus::Instance().PublishEvent(this, GridLayerChanged{.LayerSelection = layer});
}

}  // namespace house_activities
