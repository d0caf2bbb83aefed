/*
 * Has the player drag a piece of furniture out of the catalog, or put it on a given cell.
 * `Trigger` can first ask for a ghost of the item at `_targetPosition`; the kinds then listen on
 * the event bus, publish changes of the build options if told to, and point the hand from the item
 * to the ghost. Dragging the right item ends one step, placing the right item on the right cell
 * the other.
 */
#include "screens/tutorial/HouseSteps.h"

#include "engine/core/GameRun.h"
#include "house_activities/grid/GridSaveData.h"
#include "house_activities/grid/GridShapeDrawer.h"
#include "house_activities/grid/GridSkinData.h"
#include "screens/catalogs/ProductCatalogViewItem.h"
#include "screens/catalogs/ProductsCatalogView.h"

namespace screens {

using house_activities::GridFurnitureHolder;
using house_activities::GridShapeDrawer;
using namespace house_activities::GridEvents;
using toolkit::EventBus;

void HouseStep::Trigger() {
  // Asked for before the base goes on, because `PointToGhost` later looks for the ghost in the
  // drawer.
  if (_drawGhost) {
    EventBus::Instance().PublishEvent(
        this, DrawGridGhostTriggered{.SkinData = Wanted(), .Cell = _targetPosition});
  }
  BWTutorialStep::Trigger();
}

void HouseStep::Finish() {
  if (_removeGhostOnFinish) EventBus::Instance().PublishEvent(this, RemoveGhostTriggered{});
  BWTutorialStep::Finish();
}

void HouseStep::PointToGhost(engine::SceneObject* from) {
  if (!from) return;
  auto* drawer = engine::FindFirst<GridShapeDrawer>();
  GridFurnitureHolder* ghost = drawer ? drawer->CurrentGhost() : nullptr;
  // Without a drawer or a ghost the second target is null, and the hand is given only `from`.
  ShowTappyHand(from, ghost ? ghost->Owner() : nullptr);
}

// --- Taking it out of the drawer ----------------------------------------------------------------

ProductCatalogViewItem* TSSpawnFurnitureItem::FindItem() const {
  auto* catalog = _targetCatalog.Find<ProductsCatalogView>();
  return catalog ? catalog->GetItemByProduct(_spawnTarget) : nullptr;
}

void TSSpawnFurnitureItem::ExecuteAction() {
  EventBus::Instance().SubscribeListener(While(_whileActing, this),
                                         &TSSpawnFurnitureItem::OnDragged);
  if (_changeBuildOptions) EventBus::Instance().PublishEvent(this, _buildOptionsMessage);
  // The hand depends on the highlight: with `_highlightItem` off the card is never looked for, and
  // `_tappyHandItem` has no effect.
  if (_highlightItem) StartRoutine(PointAtItem());
}

// The drawer may still be on its way up.
engine::Routine TSSpawnFurnitureItem::PointAtItem() {
  while (!FindItem()) co_await engine::Seconds(0.05);
  engine::SceneObject* item = FindItem()->Owner();
  Lift(item);
  if (_tappyHandItem) PointToGhost(item);
}

void TSSpawnFurnitureItem::OnDragged(toolkit::IEventPublisher*, const ItemDragged& message) {
  // Dragging some other item is ignored and leaves the step open.
  if (message.SkinData == _spawnTarget) Done();
}

// --- Putting it down ----------------------------------------------------------------------------

engine::SceneObject* TSPlaceFurnitureItem::ItemToMove() const {
  // The drawer's current holder comes first. Failing that, a piece in the scene with the wanted
  // skin is taken, but not the ghost: it can wear the same skin, and the hand would then lead from
  // the ghost to itself.
  auto* drawer = engine::FindFirst<GridShapeDrawer>();
  if (drawer && drawer->CurrentHolder()) return drawer->CurrentHolder()->Owner();
  for (auto* item : engine::FindAll<GridFurnitureHolder>()) {
    bool isGhost = drawer && drawer->CurrentGhost() == item;
    if (!isGhost && item->CurrentSkin() == _targetFurniture) return item->Owner();
  }
  return nullptr;
}

void TSPlaceFurnitureItem::ExecuteAction() {
  EventBus& bus = EventBus::Instance();
  bus.SubscribeListener(While(_whileActing, this), &TSPlaceFurnitureItem::OnPlaced);
  if (_changeBuildOptionsOnExecute) bus.PublishEvent(this, _buildOptionsOnExecuteMessage);
  if (_changeHouseEditingButtonsAvailability) bus.PublishEvent(this, _houseEditingButtonsMessage);
  if (_tappyHandFurniture) PointToGhost(ItemToMove());
}

void TSPlaceFurnitureItem::OnPlaced(toolkit::IEventPublisher*, const Placed& message) {
  GridFurnitureHolder* item = message.Holder;
  if (!item || item->CurrentSkin() != _targetFurniture) return;
  // Both skin and origin cell must match. The right piece one cell off leaves the step open, and
  // the player can place it again.
  if (item->OriginCell() == _targetPosition) Done();
}

bool TSPlaceFurnitureItem::Puts(const house_activities::GridShapeInfo& item) const {
  // Compares ids, as a `GridShapeInfo` carries an `ID` and not the skin object that `OnPlaced`
  // compares. `_targetFurniture` must be set.
  return item.ID == _targetFurniture->Id() && item.Cell() == _targetPosition;
}

void TSPlaceFurnitureItem::Finish() {
  // Published before the base finishes, so the options have been sent by the time anything set off
  // by its `Finish` runs.
  if (_changeBuildOptionsOnFinish) {
    EventBus::Instance().PublishEvent(this, _buildOptionsOnFinishMessage);
  }
  HouseStep::Finish();
}

ENGINE_TYPE(GridBuildOptionsChanged) {
  ENGINE_FIELDS(AllowRemove, AllowMirror, AllowConfirm);
}
ENGINE_TYPE(HouseEditionButtonsAvailabilityChanged) {
  ENGINE_FIELDS(Available);
}
ENGINE_TYPE(HouseStep) {
  type.Base<BWTutorialStep>();
  ENGINE_FIELDS(_targetPosition, _drawGhost, _removeGhostOnFinish);
}
ENGINE_TYPE(TSSpawnFurnitureItem) {
  type.Base<HouseStep>();
  ENGINE_FIELDS(_spawnTarget, _highlightItem, _targetCatalog, _tappyHandItem, _changeBuildOptions,
                _buildOptionsMessage);
}
ENGINE_TYPE(TSPlaceFurnitureItem) {
  type.Base<HouseStep>();
  ENGINE_FIELDS(_targetFurniture, _tappyHandFurniture, _changeBuildOptionsOnExecute,
                _buildOptionsOnExecuteMessage, _changeBuildOptionsOnFinish,
                _buildOptionsOnFinishMessage, _changeHouseEditingButtonsAvailability,
                _houseEditingButtonsMessage);
}

}  // namespace screens
