/*
 * Holds the geometry and the links of one walkable rectangle. AStarPathfinding remembers the paths
 * it finds, failed searches included, so creating, destroying, connecting or disconnecting an area
 * makes it forget them all. Positions are worked out from the centre object at each call, so they
 * follow it when it moves.
 */
#include "sim/navigation/Area.h"

#include <algorithm>

#include "engine/core/GameRun.h"
#include "engine/core/Random.h"
#include "inn/messages/GameplayMessages.h"
#include "sim/navigation/AStarPathfinding.h"
#include "sim/navigation/DoorController.h"
#include "sim/navigation/NavigationControllerBase.h"
#include "sim/visuals/FurnitureHolder.h"

namespace sim {

using engine::Random;
using engine::Vec2;

ENGINE_TYPE(Area) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(AreaVisited, AreaAbanadoned, _areaCenter, _additionalConnectedAreas, _area, _isDoor,
                _door, _overrideSortingLayer, _sortingLayerId, _sortingOrder);
}

void Area::OnCreate() {
  AStarPathfinding::ForgetPaths();
}

void Area::OnDestroy() {
  if (!engine::GameRun::Current().IsEnding()) AStarPathfinding::ForgetPaths();
}

void Area::Connect(Area* area) {
  _additionalConnectedAreas.push_back(area);
  AStarPathfinding::ForgetPaths();
}

void Area::Disconnect(Area* area) {
  // Removes every listing of the area, so one call undoes repeated Connect calls. The other side's
  // link back stays.
  std::erase(_additionalConnectedAreas, area);
  AStarPathfinding::ForgetPaths();
}

void Area::OnStart() {
  toolkit::EventBus::Instance().PublishEvent(this, inn::NavigationEvents::AreaLoaded{.Area = this});
}

Vec2 Area::GetNearestPositionTo(Vec2 position, Vec2 dispersionSize) const {
  Vec2 center = Center()->Position().XY();
  // A centre of (10, 0) and a size of (4, 2) span x 8 to 12 and y -1 to 1, so (15, 0.5) is pulled
  // to (12, 0.5).
  Vec2 min = center - _area * 0.5f, max = center + _area * 0.5f;
  auto clamp = [&](Vec2 p) -> Vec2 {
    return {std::clamp(p.x, min.x, max.x), std::clamp(p.y, min.y, max.y)};
  };
  Vec2 nearest = clamp(position);
  if (dispersionSize == Vec2{}) return nearest;
  Vec2 d = dispersionSize;
  // Clamped again, as the shift may lead out of the rectangle.
  return clamp(nearest + Vec2{0.5f * Random::Range(-d.x, d.x), Random::Range(-d.y, 0.5f * d.y)});
}

Vec2 Area::GetDispersedPosition() const {
  return Center()->Position().XY() +
         Vec2{Random::Range(-_area.x, _area.x) * 0.5f, Random::Range(-_area.y, _area.y) * 0.5f};
}

// The edges count as inside, so a point clamped to them passes.
bool Area::IsInsideArea(Vec2 position) const {
  Vec2 center = Center()->Position().XY();
  Vec2 min = center - _area * 0.5f, max = center + _area * 0.5f;
  return position.x >= min.x && position.x <= max.x && position.y >= min.y && position.y <= max.y;
}

// Looked up at each call, because the door's furniture can be replaced.
DoorController* Area::Door() const {
  engine::SceneObject* look = _door ? _door->CurrentFurniture() : nullptr;
  return look ? look->GetInChildren<DoorController>(true) : nullptr;
}

}  // namespace sim
