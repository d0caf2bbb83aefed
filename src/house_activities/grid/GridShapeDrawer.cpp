/*
 * Moves one item at a time between the player's finger, the preview and the builder's layout.
 * Selecting or spawning puts an item in hand, the input handler moves it, and each move is checked
 * for bounds and room before the highlighters and listeners hear of it. Only confirming hands the
 * item to the builder as part of the layout; until then its place is provisional. The input
 * handler is made in OnStart, so touches must not arrive earlier. The ghost is kept apart from the
 * hand, with its own highlighters.
 */
#include "house_activities/grid/GridShapeDrawer.h"

#include "engine/core/Time.h"
#include "engine/motion/Tween.h"
#include "engine/platform/TextForm.h"
#include "engine/world/Camera.h"
#include "inn/Neighbours.h"
#include "inn/economy/GameSound.h"
#include "online/TNAnalyticsAdapter.h"
#include "toolkit/records/PlayerSessionInfo.h"

namespace house_activities {

using engine::KeepPlace;
using engine::Vec3;

ENGINE_TYPE(GridShapeDrawer) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(EditingStateChanged, _builder, _previewParent, _highlighters, _ghostHighlighters,
                _selectionFloatingOffset, _allowEditing);
}

namespace {

// With 1, a touch reaches the 3 by 3 block of cells around it.
constexpr int kTouchRadius = 1;  // cells around the finger
constexpr float kConfirmSeconds = 0.15f;

}  // namespace

void GridShapeDrawer::OnStart() {
  _inputHandler = std::make_unique<GridSpriteFirstHandler>();
  _inputHandler->Initialize(_selectionFloatingOffset.XY());
  // Sends the starting state once, so that listeners match it before the first SetEditingState.
  EditingStateChanged.Invoke(_allowEditing);
}

void GridShapeDrawer::SelectFurniture(Vec3 point, bool useOffset) {
  if (!_allowEditing) return;
  GridCell cell = GridSystem::WorldToCell(point);
  GridFurnitureHolder* candidate = GetFurnitureInCellRadius(cell, kTouchRadius);
  _isUsingOffset = useOffset;
  if (GridFurnitureHolder* held = _currentFurnitureHolder) {
    // An item not yet built is not in the builder's layout, where the candidate comes from, so its
    // own cells are tested, with the same margin.
    bool isHeldTouched =
        held == candidate || (!held->IsBuilt && held->IsUsingCell(cell, kTouchRadius));
    if (isHeldTouched) {
      _inputHandler->CalculateOffset(point, held, useOffset);
      return;
    }
    // During a tutorial a touch elsewhere neither confirms the held item nor swaps it for another.
    if (inn::Neighbours::Current().isAnyTutorialRunning()) return;
    // An item that may not lie here stays in hand. The offset is taken anew so that the drag goes
    // on with it, and the candidate is ignored.
    if (!ConfirmBuildFurniture()) {
      _inputHandler->CalculateOffset(point, held, useOffset);
      return;
    }
  }
  if (candidate) SelectNewFurniture(candidate, point);
}

GridFurnitureHolder* GridShapeDrawer::GetFurnitureInCellRadius(GridCell cell, int radius) const {
  if (GridFurnitureHolder* item = _builder->GetItemOnCell(cell)) return item;
  constexpr GridCell kWay[] = {{1, 0}, {0, 1}, {-1, 0}, {0, -1}};
  for (int ring = 1; ring <= radius; ++ring) {
    // The walk starts at the ring's lower left corner but steps before it looks, so that corner
    // comes last and each cell is seen once. Around (5,5), ring 1 starts at (4,4) and visits
    // (5,4), (6,4), (6,5), (6,6), (5,6), (4,6), (4,5), (4,4).
    GridCell at = cell + GridCell{-ring, -ring};
    for (GridCell step : kWay) {
      for (int i = 0; i < 2 * ring; ++i) {
        at = at + step;
        if (GridFurnitureHolder* item = _builder->GetItemOnCell(at)) return item;
      }
    }
  }
  return nullptr;
}

void GridShapeDrawer::SelectNewFurniture(GridFurnitureHolder* item, Vec3 point) {
  item->LetGuestGo();
  _inputHandler->CalculateOffset(point, item, _isUsingOffset);
  // The item has to be in hand before the next line, because RefreshHighlighters works on the held
  // item and not on an argument.
  PrepareCurrentHolder(item);
  RefreshHighlighters(item->TemporalCell);
  item->Owner()->SetParent(_previewParent, KeepPlace::Local);
  inn::PlaySfx("MENU_OPEN");
}

void GridShapeDrawer::PrepareCurrentHolder(GridFurnitureHolder* holder) {
  _currentFurnitureHolder = holder;
  FurnitureSelected.Invoke(holder);
}

GridFurnitureHolder* GridShapeDrawer::SpawnHolder(GridSkinData* skin, bool isGhost) {
  auto* holder =
      (new engine::SceneObject(skin->Name(), _previewParent))->Add<GridFurnitureHolder>();
  holder->SetCurrentSkin(skin, isGhost);
  return holder;
}

void GridShapeDrawer::SpawnNewItem(GridSkinData* skin, engine::Vec2 screenPosition) {
  // A full hand refuses the new item, so the held one is never dropped without being confirmed or
  // removed.
  if (!skin || _currentFurnitureHolder) return;
  PrepareCurrentHolder(SpawnHolder(skin, false));
  UpdatePreviewPosition(engine::Camera::Main()->ScreenToPlane(screenPosition));
  _builder->SelectLayer(skin->SurfaceType());
}

void GridShapeDrawer::UpdatePreviewPosition(Vec3 point) {
  GridFurnitureHolder* held = _currentFurnitureHolder;
  if (!held) return;
  // A tween still running on the item would go on moving it against the finger.
  engine::Tween::KillAll(held->Owner());
  _inputHandler->UpdatePosition(point, held);
  RefreshHighlighters(held->TemporalCell);
}

void GridShapeDrawer::RefreshHighlighters(GridCell cell) {
  GridFurnitureHolder* held = _currentFurnitureHolder;
  // Needs an item in hand, since the check dereferences it. Callers test for that or have just
  // picked one up.
  bool isValid = IsAllowedThere(held);
  for (GridHighlighter* highlighter : _highlighters) {
    highlighter->UpdateShapePosition(isValid, cell, _builder, held);
  }
  FurnitureMoved.Invoke(held);
}

void GridShapeDrawer::PLaceFurniture() {
  GridFurnitureHolder* held = _currentFurnitureHolder;
  if (!held) return;
  // A built item let go on a forbidden place returns to its origin cell. An unbuilt one has no
  // earlier place, so it stays where it was dropped, and ConfirmBuildFurniture will refuse it
  // there.
  if (!IsAllowedThere(held) && held->IsBuilt) {
    _builder->PlaceShape(held, held->OriginCell());
    RefreshHighlighters(held->TemporalCell);
  } else {
    _builder->PlaceShape(held, GridSystem::GetCellCenterWorld(held->TemporalCell));
  }
}

bool GridShapeDrawer::ConfirmBuildFurniture() {
  GridFurnitureHolder* held = _currentFurnitureHolder;
  if (!held) return false;
  if (!IsAllowedThere(held)) {
    held->Wobble();
    return false;
  }
  // Counts confirmations, not different items: one chair picked up and confirmed twice in a
  // session adds 2.
  ++_furnitureBuiltCount;
  _builder->ConfirmBuildShape(held, GridSystem::GetCellCenterWorld(held->TemporalCell),
                              kConfirmSeconds, true);
  DeselectFurniture();
  return true;
}

void GridShapeDrawer::DeselectFurniture() {
  _currentFurnitureHolder = nullptr;
  for (GridHighlighter* highlighter : _highlighters) highlighter->HideHighlight();
  FurnitureDeselected.Invoke();
}

void GridShapeDrawer::MirrorFurniture() {
  if (!_currentFurnitureHolder) return;
  _currentFurnitureHolder->Flip();
  RefreshHighlighters(_currentFurnitureHolder->TemporalCell);
}

void GridShapeDrawer::RemoveFurniture() {
  GridFurnitureHolder* held = _currentFurnitureHolder;
  if (!held) return;
  // The builder has to forget the item while it still exists; only then is it released and the
  // hand emptied.
  _builder->RemoveShape(held, true);
  held->Release();
  DeselectFurniture();
}

void GridShapeDrawer::ClearRoom(bool forceSave) {
  // A built item is part of the layout about to be cleared, so the hand lets go of it first. An
  // unbuilt one is not in the layout and stays in hand.
  if (_currentFurnitureHolder && _currentFurnitureHolder->IsBuilt) DeselectFurniture();
  _builder->ClearRoom(forceSave);
}

// The player is called away. What was built before stays in the house.
void GridShapeDrawer::EmptyHand() {
  GridFurnitureHolder* held = _currentFurnitureHolder;
  // Confirming where the item lies is tried first. If that is refused, an unbuilt item is removed,
  // while a built one is confirmed at its origin cell at once, without analytics and without
  // adding to the count.
  if (!held || ConfirmBuildFurniture()) return;
  if (!held->IsBuilt) {
    RemoveFurniture();
    return;
  }
  _builder->ConfirmBuildShape(held, GridSystem::GetCellCenterWorld(held->OriginCell()), 0, false);
  DeselectFurniture();
}

void GridShapeDrawer::SetEditingState(bool allow) {
  // Comes before the analytics below, so that an item confirmed on leaving is still in the
  // furniture count.
  if (!allow) EmptyHand();
  online::TNAnalyticsAdapter::Parameters parameters{
      {"UserDay", toolkit::PlayerSessionInfo::CurrentDay()},
      {"UserSession", toolkit::PlayerSessionInfo::CurrentSession()}};
  if (allow) {
    _furnitureBuiltCount = 0;
    _editingStartTime = engine::Time::SinceStartup();
    online::TNAnalyticsAdapter::SendEvent("HouseEditEntered", parameters);
  } else {
    parameters.push_back(
        {"HouseEditDuration", engine::ToText(engine::Time::SinceStartup() - _editingStartTime)});
    parameters.push_back({"EditSessionFurnitureCount", _furnitureBuiltCount});
    online::TNAnalyticsAdapter::SendEvent("HouseEditFinished", parameters);
  }
  _allowEditing = allow;
  using enum GridShapeBuilder::LayerSelection;
  // The layer and the flag are set before the event, so listeners that look at them see the new
  // state.
  _builder->SetLayerSelection(allow ? Front : None);
  EditingStateChanged.Invoke(allow);
}

void GridShapeDrawer::DrawGhostAtPosition(GridCell cell, GridSkinData* skin) {
  RemoveCurrentGhost();
  _currentGhost = SpawnHolder(skin, true);
  _currentGhost->Owner()->SetPosition(GridSystem::CellToWorld(cell) +
                                      skin->FurnitureDisplacement());
  // Set by hand, because the ghost is positioned directly and does not pass through the input
  // handler.
  _currentGhost->TemporalCell = cell;
  for (GridHighlighter* highlighter : _ghostHighlighters) {
    // The ghost is shown as valid without asking the builder whether there is room.
    highlighter->UpdateShapePosition(true, cell, _builder, _currentGhost);
  }
}

void GridShapeDrawer::RemoveCurrentGhost() {
  if (!_currentGhost) return;
  _currentGhost->Release();
  _currentGhost = nullptr;
  for (GridHighlighter* highlighter : _ghostHighlighters) highlighter->HideHighlight();
}

}  // namespace house_activities
