/*
 * Moves the item in hand with the finger and derives its cell from where the picture ends up.
 * CalculateOffset records the grip at the start of a drag, and UpdatePosition then sets the
 * owner's position and TemporalCell; nothing is placed here.
 */
#include "house_activities/grid/GridInputHandler.h"

namespace house_activities {

using engine::Vec3;

namespace {

constexpr float kSamePoint = 1e-10f;  // squared distance

// The nearest one. Rows need no rounding: the item already floats half a cell above the finger.
GridCell CellUnder(Vec3 point, const GridSkinData& skin) {
  // Half a cell more turns rounding down into rounding to the nearest column: at width 1, x = 2.6
  // becomes 3.1 and gives column 3.
  point.x += GridSystem::CellSize().x / 2;
  switch (skin.SurfaceType()) {
    case GridSystem::SurfaceType::Floor:
      return GridSystem::GetFloorShapeOrigin(point, skin.Shape());
    case GridSystem::SurfaceType::Ceiling:
      return GridSystem::GetCeilingShapeOrigin(point, skin.Shape());
    case GridSystem::SurfaceType::Stackable:
      return {};
    default:
      return GridSystem::WorldToCell(point);
  }
}

}  // namespace

void GridSpriteFirstHandler::CalculateOffset(Vec3 point, GridFurnitureHolder* holder,
                                             bool useOffset) {
  _useOffset = useOffset;
  _offset = useOffset ? (point - holder->Owner()->Position()).XY() : engine::Vec2{};
  _lastHolder = holder;
}

void GridSpriteFirstHandler::UpdatePosition(Vec3 point, GridFurnitureHolder* holder) {
  bool isSame = _lastHolder.Get() == holder;
  // The grab offset is that of another item.
  if (!isSame) CalculateOffset(point, holder, false);
  Vec3 pointer = Vec3(point.XY() - _offset);
  Vec3 moved = pointer - _lastPointerPosition;
  // A resting finger changes nothing, but a new item is positioned even if the finger hasn't
  // moved.
  if (isSame && moved.Dot(moved) <= kSamePoint) return;
  _lastPointerPosition = pointer;

  Vec3 place = pointer + _selectionFloatingOffset * GridSystem::CellSize().y;
  holder->Owner()->SetPosition(place);
  const GridSkinData& skin = *holder->CurrentSkin();
  holder->TemporalCell = GridSystem::ClampPositionToValidPosition(
      CellUnder(place - skin.FurnitureDisplacement(), skin), skin.Shape());
}

}  // namespace house_activities
