/*
 * Keeps the layout of the house: which items stand where, what is saved of them and which can be
 * used. Load fills the dictionary from the catalogs and then restores each record through
 * ConfirmBuildShape, the same path a newly built item takes. Confirming updates the item lists,
 * the save records and the interactibles together, and RemoveShape undoes that. PlaceShape only
 * moves an item and leaves lists and file alone. Wall items have a list of their own, while floor
 * and ceiling items share one.
 */
#include "house_activities/grid/GridShapeBuilder.h"

#include <algorithm>

#include "engine/app/Report.h"
#include "engine/core/Random.h"
#include "engine/motion/Tween.h"
#include "engine/platform/Log.h"
#include "house_activities/interactions/GridItemInteractionController.h"
#include "online/TNAnalyticsAdapter.h"
#include "toolkit/records/PlayerSessionInfo.h"
#include "toolkit/records/SimpleSave.h"

namespace house_activities {

using engine::Vec3;
using enum GridSystem::SurfaceType;

ENGINE_ENUM(GridShapeBuilder::LayerSelection, None, Front, Back);

ENGINE_TYPE(GridShapeBuilder) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(FurniturePlaced, FurnitureRemoved, _floorParent, _ceilingParent, _wallParent,
                _furnitureCatalog);
}

namespace {

constexpr float kDropSeconds = 0.15f;

bool HasPlace(GridSystem::SurfaceType type) {
  return type == Wall || type == Floor || type == Ceiling;
}

}  // namespace

void GridShapeBuilder::OnCreate() {
  engine::Report::Add("houseItems", [layout = engine::Ref(this)] {
    return layout ? static_cast<double>(layout->_wallItems.size() + layout->_furnitureItems.size())
                  : 0;
  });
}

void GridShapeBuilder::OnEnable() {
  if (!_isLoaded) StartRoutine(Load());
}

engine::Routine GridShapeBuilder::Load() {
  // The scene is complete from the next frame on.
  do {
    co_await engine::NextFrame();
  } while (!GridSystem::IsInstanceAvailable());
  if (_furnitureCatalog) {
    for (inn::ProductsCatalogData* catalog : _furnitureCatalog->Catalogs()) Register(catalog);
  }
  // The dictionary must be filled by now, or every record would count as unknown.
  for (const GridShapeInfo& info : GridSaveData::Load(SavePath).Furniture) Restore(info);
  // Set last: until then SaveFurniture(false) does nothing, so restoring can't overwrite the file
  // with half a layout.
  _isLoaded = true;
}

void GridShapeBuilder::Register(inn::ProductsCatalogData* catalog) {
  if (!catalog) return;
  Register(catalog->Products());
  for (inn::ProductsCatalogData* sub : catalog->Catalogs()) Register(sub);
}

void GridShapeBuilder::Register(const std::vector<inn::ICatalogable*>& products) {
  for (inn::ICatalogable* product : products) {
    if (!product) continue;
    // If two products share an ID, the later one replaces the earlier.
    if (auto* skin = dynamic_cast<GridSkinData*>(product)) _itemsDictionary[skin->Id()] = skin;
    Register(product->SubCatalog());
  }
}

void GridShapeBuilder::Restore(const GridShapeInfo& info) {
  auto found = _itemsDictionary.find(info.ID);
  if (found == _itemsDictionary.end() || !HasPlace(found->second->SurfaceType())) {
    engine::Log::Warning("The house holds an unknown item " + info.ID);
    // The record is kept without a holder, so the next save writes it back and the item isn't
    // lost.
    _currentSaveState.Furniture.push_back(info);
    return;
  }
  GridSkinData* skin = found->second;
  auto* holder = (new engine::SceneObject(skin->Name(), Owner()))->Add<GridFurnitureHolder>();
  holder->LoadInfo(skin, info);
  // The grid may have been larger.
  GridCell cell = GridSystem::ClampPositionToValidPosition(info.Cell(), skin->Shape());
  // LoadInfo has marked the saved cell as the item's place, so a wall item saved at (3, 5) with a
  // displacement of 1 stays there and doesn't move to (3, 6).
  ConfirmBuildShape(holder, GridSystem::GetCellCenterWorld(cell), 0, false);
}

// A displacement counts once: an item that lies there already stays.
GridCell GridShapeBuilder::OriginOf(const GridFurnitureHolder* holder, Vec3 point) const {
  const GridSkinData& skin = *holder->CurrentSkin();
  GridCell origin;
  if (skin.SurfaceType() == Floor) {
    origin = GridSystem::GetFloorShapeOrigin(point, skin.Shape());
  } else if (skin.SurfaceType() == Ceiling) {
    origin = GridSystem::GetCeilingShapeOrigin(point, skin.Shape());
  } else if (skin.SurfaceType() == Wall) {
    origin = GridSystem::WorldToCell(point);
    if (holder->IsPlacedOn(origin)) return origin;
  }
  return origin + GridCell{0, skin.GridSurfaceDisplacement()};
}

engine::SceneObject* GridShapeBuilder::ParentFor(GridSystem::SurfaceType type) const {
  return type == Floor ? _floorParent : type == Ceiling ? _ceilingParent : _wallParent;
}

// Reads TemporalCell, so callers set it first. An earlier movement is stopped, or it would go on
// pulling the item to its old target.
void GridShapeBuilder::Glide(GridFurnitureHolder* holder, float duration) {
  Vec3 target = GridSystem::CellToWorld(holder->TemporalCell) +
                holder->CurrentSkin()->FurnitureDisplacement();
  engine::Tween::KillAll(holder->Owner());
  if (duration > 0) {
    engine::Tween::Move(holder->Owner(), target, duration).SetEase(engine::Ease::InOutSine);
  } else {
    holder->Owner()->SetPosition(target);
  }
}

void GridShapeBuilder::ConfirmBuildShape(GridFurnitureHolder* holder, Vec3 point, float duration,
                                         bool sendAnalytics) {
  GridSystem::SurfaceType type = holder->CurrentSkin()->SurfaceType();
  if (!HasPlace(type)) {
    engine::Log::Error(holder->CurrentSkin()->Name() + " has no place in the house");
    return;
  }
  // Must come before SetOriginCell, because OriginOf asks whether the item already lies on the
  // cell.
  GridCell origin = OriginOf(holder, point);
  holder->Owner()->SetParent(ParentFor(type));
  holder->TemporalCell = origin;
  Glide(holder, duration);
  holder->SetOriginCell(origin);

  Items& items = type == Wall ? _wallItems : _furnitureItems;
  // An item confirmed before only gets its record refreshed; adding it again would save it twice.
  if (std::ranges::find(items, holder, &engine::Ref<GridFurnitureHolder>::Get) != items.end()) {
    _currentSaveState.RefreshFurniture(holder);
  } else {
    items.emplace_back(holder);
    _currentSaveState.Furniture.emplace_back(holder);
  }
  SaveFurniture(false);

  // IsBuilt is set at the end of this method, so the event is sent at the first confirmation only.
  // Restored items pass false and are marked as built, so moving them later sends nothing.
  if (sendAnalytics && !holder->IsBuilt) {
    online::TNAnalyticsAdapter::SendEvent(
        "HouseFurnitureBuilt", {{"ProductId", holder->CurrentSkin()->Name()},
                                {"UserDay", toolkit::PlayerSessionInfo::CurrentDay()},
                                {"UserSession", toolkit::PlayerSessionInfo::CurrentSession()}});
  }
  // The controller may have been made only just now, by SetOriginCell. Each is listed once, so
  // that a random pick favours none.
  GridItemInteractionController* use = holder->Interactions();
  if (use &&
      std::ranges::find(_interactibles, use, &engine::Ref<GridItemInteractionController>::Get) ==
          _interactibles.end()) {
    _interactibles.emplace_back(use);
  }
  holder->IsBuilt = true;
}

void GridShapeBuilder::PlaceShape(GridFurnitureHolder* holder, Vec3 point) {
  PlaceShape(holder, OriginOf(holder, point));
}

// The cell is taken as it is, without a displacement. The item gets its new origin at once, while
// the picture still glides there. The saved record follows only when the item is confirmed.
void GridShapeBuilder::PlaceShape(GridFurnitureHolder* holder, GridCell cell) {
  holder->TemporalCell = cell;
  Glide(holder, kDropSeconds);
  holder->SetOriginCell(cell);
  FurniturePlaced.Invoke();
}

void GridShapeBuilder::RemoveShape(GridFurnitureHolder* holder, bool shouldSave) {
  GridSystem::SurfaceType type = holder->CurrentSkin()->SurfaceType();
  // An item never confirmed is in no list, so removing it neither saves nor raises
  // FurnitureRemoved. The holder itself isn't destroyed here; that is left to the caller.
  bool wasBuilt =
      HasPlace(type) && std::erase(type == Wall ? _wallItems : _furnitureItems, holder) > 0;
  if (wasBuilt && shouldSave) {
    std::erase_if(_currentSaveState.Furniture,
                  [&](const GridShapeInfo& info) { return info.Holder.Get() == holder; });
    SaveFurniture(false);
    FurnitureRemoved.Invoke();
  }
  RemoveInteractible(holder);
}

void GridShapeBuilder::RemoveInteractible(const GridFurnitureHolder* holder) {
  std::erase(_interactibles, holder->Interactions());
}

void GridShapeBuilder::Release(Items& items) {
  // Ends because RemoveShape takes the item out of this very list. It doesn't save, so ClearRoom
  // writes the file once and not for each item.
  while (!items.empty()) {
    GridFurnitureHolder* first = items.front();
    RemoveShape(first, false);
    first->Release();
  }
}

void GridShapeBuilder::ClearRoom(bool forceSave) {
  Release(_wallItems);
  Release(_furnitureItems);
  // This also drops the records of unknown items, which have no holder to release.
  _currentSaveState.Furniture.clear();
  SaveFurniture(forceSave);
}

void GridShapeBuilder::SaveFurniture(bool forceSave) {
  if (!forceSave && !_isLoaded) return;
  try {
    toolkit::SimpleSave::SaveFile(_currentSaveState, SavePath);
  } catch (const std::runtime_error& e) {
    // A failed save is only logged. The layout in memory is untouched, and the next save writes
    // all of it.
    engine::Log::Error(e.what());
  }
}

// Checks overlap only, not the borders of the grid. The item itself is skipped, since it may
// already be in the list and would block its own place.
bool GridShapeBuilder::IsGridAvailable(const GridFurnitureHolder* holder) const {
  GridSystem::SurfaceType type = holder->CurrentSkin()->SurfaceType();
  if (!HasPlace(type)) return true;
  std::vector<GridCell> cells = holder->GetTransformedCoordinates();
  return std::ranges::none_of(GetSurfaceTypeItems(type), [&](const GridFurnitureHolder* other) {
    // Floor and ceiling items share a list, but only items of the same surface block each other.
    return other != holder && other->CurrentSkin()->SurfaceType() == type &&
           AreShapesIntersecting(cells, other->GetTransformedCoordinates());
  });
}

bool GridShapeBuilder::AreShapesIntersecting(const std::vector<GridCell>& a,
                                             const std::vector<GridCell>& b) {
  return std::ranges::find_first_of(a, b) != a.end();
}

GridShapeBuilder::LayerSelection GridShapeBuilder::SurfaceTypeToLayer(
    GridSystem::SurfaceType type) {
  return type == Floor || type == Ceiling ? LayerSelection::Front : LayerSelection::Back;
}

void GridShapeBuilder::SelectLayer(GridSystem::SurfaceType type) {
  LayerSelection layer = SurfaceTypeToLayer(type);
  if (type == None) {
    // None means toggle: Front becomes Back, and Back or no selection becomes Front.
    layer = _currentLayer == LayerSelection::Front ? LayerSelection::Back : LayerSelection::Front;
  }
  if (layer != _currentLayer) SetLayerSelection(layer);
}

void GridShapeBuilder::SetLayerSelection(LayerSelection layer) {
  _currentLayer = layer;
  for (GridFurnitureHolder* item : _furnitureItems) {
    // Front dims the wall items, Back dims the floor and ceiling items, and None shows both in
    // full.
    item->AlphaTransition(layer != LayerSelection::Back);
  }
  for (GridFurnitureHolder* item : _wallItems) {
    item->AlphaTransition(layer != LayerSelection::Front);
  }
  LayerChanged.Invoke(layer);
}

// Searches the current layer only; if several items use the cell, the one listed first is
// returned.
GridFurnitureHolder* GridShapeBuilder::GetItemOnCell(GridCell cell) const {
  const Items& items = GetLayerItems(_currentLayer);
  auto found = std::ranges::find_if(
      items, [cell](const GridFurnitureHolder* item) { return item->IsUsingCell(cell); });
  return found == items.end() ? nullptr : found->Get();
}

GridFurnitureHolder* GridShapeBuilder::GetItemByData(const GridSkinData* skin) const {
  const Items& items = GetSurfaceTypeItems(skin->SurfaceType());
  auto found = std::ranges::find_if(
      items, [skin](const GridFurnitureHolder* item) { return item->CurrentSkin() == skin; });
  return found == items.end() ? nullptr : found->Get();
}

GridItemInteractionController* GridShapeBuilder::GetRandomInteractible() const {
  if (_interactibles.empty()) {
    engine::Log::Error("Count 0");
    return nullptr;
  }
  int index = engine::Random::Range(0, GetInteractiblesCount());
  return _interactibles[static_cast<size_t>(index)];
}

GridItemInteractionController* GridShapeBuilder::GetNearestInteractible(Vec3 point,
                                                                        float maxDistance) const {
  GridItemInteractionController* nearest = nullptr;
  float least = maxDistance;
  for (GridItemInteractionController* item : _interactibles) {
    float distance = engine::Distance(item->Owner()->Position(), point);
    // An item exactly at maxDistance still counts, and a tie keeps the earlier one: with a limit
    // of 5 and distances 5, 3, 3, the second item is returned.
    if (distance > least || (nearest && distance == least)) continue;
    least = distance;
    nearest = item;
  }
  return nearest;
}

}  // namespace house_activities
