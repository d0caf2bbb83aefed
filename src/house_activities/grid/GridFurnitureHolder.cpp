/*
 * Gives a house item its picture, place and interactions. A holder starts either through
 * SetCurrentSkin, for one in hand, or through LoadInfo, for one from the saved layout. While it is
 * dragged only TemporalCell changes; SetOriginCell then fixes the place and connects the
 * interactions. Cell queries work from TemporalCell, so they answer for the place being tried and
 * not the last confirmed one.
 */
#include "house_activities/grid/GridFurnitureHolder.h"

#include <algorithm>
#include <cstdlib>

#include "engine/motion/Tween.h"
#include "engine/world/SpriteRenderer.h"
#include "house_activities/grid/GridSaveData.h"
#include "house_activities/interactions/GridItemInteractionController.h"
#include "sim/visuals/Visuals.h"

namespace house_activities {

using engine::Tween;

ENGINE_TYPE(GridFurnitureHolder) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_parent);
}

namespace {

constexpr float kGhostAlpha = 0.5f;
constexpr float kFadeSeconds = 0.15f;
constexpr float kPunch = 0.1f;  // of its size, and for so many seconds

}  // namespace

void GridFurnitureHolder::SetCurrentSkin(GridSkinData* skin, bool isGhost) {
  _currentSkin = skin;
  _isGhost = isGhost;
  float scale = skin->Scale();
  // Mirroring is a negative x scale on the owner, so it outlasts a change of the picture, which is
  // a separate object.
  Owner()->SetLocalScale({_isFlipped ? -scale : scale, scale, scale});
  engine::SceneObject* made =
      sim::InstantiateVisuals(skin->DrawableData().InGameVisuals(), Parent());
  // The old picture is released only once a new one exists; without one it stays, though the skin
  // and scale have already changed.
  if (!made) return;
  sim::ReleaseVisuals(_currentFurniture);
  _currentFurniture = made;
  made->SetLocalPosition(skin->PivotDisplacement());
  if (isGhost) {
    AlphaTransition(false);
  } else if (_interactions) {
    _interactions->Initialize(this);
  }
}

void GridFurnitureHolder::LoadInfo(GridSkinData* skin, const GridShapeInfo& info) {
  // Must be set before SetCurrentSkin, which reads it to choose the sign of the scale.
  _isFlipped = info.Orientation < 0;
  SetCurrentSkin(skin, false);
  _originCell = info.Cell();
  _isPlaced = true;
}

void GridFurnitureHolder::SetOriginCell(GridCell cell) {
  TemporalCell = cell;
  _originCell = cell;
  _isPlaced = true;
  SetInteractions();
}

void GridFurnitureHolder::Flip() {
  _isFlipped = !_isFlipped;
  Owner()->SetLocalScale(Owner()->LocalScale() * engine::Vec3(-1, 1, 1));
  Wobble();
}

void GridFurnitureHolder::Wobble() {
  if (!_currentFurniture) return;
  // The punch works on the picture and not on the owner, so it can't disturb the mirrored scale.
  Tween::KillAll(_currentFurniture, true);
  Tween::PunchScale(_currentFurniture, _currentFurniture->LocalScale() * kPunch, kPunch);
}

void GridFurnitureHolder::AlphaTransition(bool isOn) {
  if (!_currentFurniture) return;
  for (auto* part : _currentFurniture->GetAllInChildren<engine::SpriteRenderer>(true)) {
    Tween::KillAll(part);
    Tween::Fade(part, isOn ? 1 : kGhostAlpha, kFadeSeconds);
  }
}

std::vector<GridCell> GridFurnitureHolder::GetTransformedCoordinates() const {
  return _currentSkin->Shape().GetTransformedCoordinates(TemporalCell, _isFlipped);
}

bool GridFurnitureHolder::IsUsingCell(GridCell cell, int radius) const {
  int reach = std::max(radius, 0);
  return std::ranges::any_of(GetTransformedCoordinates(), [&](GridCell own) {
    // The reach is a square: with radius 1, an own cell (2, 3) covers (3, 4) but not (4, 3). A
    // negative radius counts as 0.
    return std::abs(own.x - cell.x) <= reach && std::abs(own.y - cell.y) <= reach;
  });
}

bool GridFurnitureHolder::IsInsideGrid() const {
  return GridSystem::AreCellsInsideGrid(GetTransformedCoordinates());
}

void GridFurnitureHolder::SetInteractions() {
  if (!_currentSkin->Interactions()) return;
  // Interactions are made at the first placement; later ones only connect the areas again.
  if (_interactions) {
    _interactions->ConnectAreas();
    return;
  }
  engine::SceneObject* made = Instantiate(_currentSkin->Interactions(), Owner());
  made->SetLocalPosition({});
  _interactions = made->GetInChildren<GridItemInteractionController>(true);
  if (_interactions) _interactions->Initialize(this);
}

void GridFurnitureHolder::LetGuestGo() {
  if (_interactions) _interactions->LetGuestGo();
}

void GridFurnitureHolder::Release() {
  LetGuestGo();
  sim::ReleaseVisuals(_currentFurniture);
  if (_interactions) _interactions->DisconnectAreas();
  Owner()->SetActive(false);
  Destroy(Owner());
}

}  // namespace house_activities
