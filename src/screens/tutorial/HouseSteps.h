/*
 * Builds two drag steps on a common base that deals with the ghost. The base asks `Wanted` which
 * item to draw and can remove the ghost at the end; each kind listens for its own grid event from
 * `ExecuteAction` on and calls `Done` when the event matches its target. Neither has to wait for a
 * precondition.
 */
#pragma once

#include "house_activities/grid/GridEvents.h"
#include "screens/tutorial/BWTutorialStep.h"

// Steps in the player's house: an item taken from the drawer, and put where its ghost stands.
namespace house_activities {
struct GridShapeInfo;
}

namespace screens {

class ProductCatalogViewItem;

// Base of both: they show where an item belongs.
class HouseStep : public BWTutorialStep, public toolkit::IEventPublisher {
 public:
  // Replaces the tap that `BWTutorialStep` sets by default.
  HouseStep() { _handType = TappyHandController::HandType::Drag; }
  void Trigger() override;
  void Finish() override;
  bool PreConditionCompleted() override { return true; }

 protected:
  ENGINE_DESCRIBED(HouseStep);
  using GridSkinData = house_activities::GridSkinData;
  // Asked by `Trigger` when `_drawGhost` is set, before the step acts.
  virtual GridSkinData* Wanted() const = 0;
  void PointToGhost(engine::SceneObject* from);

  house_activities::GridCell _targetPosition;
  bool _drawGhost = true;
  // Off by default, so the ghost outlasts the step and a placing step that follows can still point
  // at it.
  bool _removeGhostOnFinish = false;
};

class TSSpawnFurnitureItem final : public HouseStep {
 public:
  void ExecuteAction() override;
  // A step that does not light the card does not need it either, so it is never lost.
  bool CanAct() const override { return !_highlightItem || FindItem(); }

 protected:
  GridSkinData* Wanted() const override { return _spawnTarget; }
  // Ends `PointAtItem`, which would otherwise go on looking for the card and light it after the
  // step was left.
  void StopActing() override { StopAllRoutines(); }

 private:
  ENGINE_DESCRIBED(TSSpawnFurnitureItem);
  using ItemDragged = house_activities::GridEvents::GridSkinItemDragged;
  engine::Routine PointAtItem();
  void OnDragged(toolkit::IEventPublisher*, const ItemDragged& message);
  ProductCatalogViewItem* FindItem() const;

  engine::Ref<GridSkinData> _spawnTarget;
  bool _highlightItem = true;
  SceneTarget _targetCatalog;
  bool _tappyHandItem = true;
  bool _changeBuildOptions = false;
  house_activities::GridEvents::GridBuildOptionsChanged _buildOptionsMessage;
};

class TSPlaceFurnitureItem final : public HouseStep {
 public:
  void ExecuteAction() override;
  void Finish() override;
  // The step has the player put this very item there.
  bool Puts(const house_activities::GridShapeInfo& item) const;

 protected:
  GridSkinData* Wanted() const override { return _targetFurniture; }

 private:
  ENGINE_DESCRIBED(TSPlaceFurnitureItem);
  using Placed = house_activities::GridEvents::FurniturePlaced;
  void OnPlaced(toolkit::IEventPublisher*, const Placed& message);
  // Null when no such piece is found; `PointToGhost` then shows no hand.
  engine::SceneObject* ItemToMove() const;

  engine::Ref<GridSkinData> _targetFurniture;
  bool _tappyHandFurniture = true;
  bool _changeBuildOptionsOnExecute = false;
  // Sent only if the flag above it is set, as with the other messages here.
  house_activities::GridEvents::GridBuildOptionsChanged _buildOptionsOnExecuteMessage;
  bool _changeBuildOptionsOnFinish = false;
  house_activities::GridEvents::GridBuildOptionsChanged _buildOptionsOnFinishMessage;
  bool _changeHouseEditingButtonsAvailability = false;
  house_activities::GridEvents::HouseEditionButtonsAvailabilityChanged _houseEditingButtonsMessage;
};

}  // namespace screens
