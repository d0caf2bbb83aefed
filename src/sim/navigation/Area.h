#pragma once

#include <vector>

#include "engine/core/BoundEvent.h"
#include "engine/core/Component.h"
#include "engine/world/SortingLayers.h"
#include "toolkit/core/EventBus.h"

namespace sim {

class DoorController;
class FurnitureHolder;
class NavigationControllerBase;

// A rectangle that hamsters and boats walk in, joined to others. The paths between areas are found
// by `AStarPathfinding`.
class Area : public engine::Component, public toolkit::IEventPublisher {
 public:
  // It became, or stopped being, a navigator's current area.
  engine::BoundEvent<NavigationControllerBase*> AreaVisited;
  engine::BoundEvent<NavigationControllerBase*> AreaAbanadoned;

  void OnCreate() override;
  void OnStart() override;
  void OnDestroy() override;

  engine::SceneObject* Center() const { return _areaCenter ? _areaCenter.Get() : Owner(); }
  engine::Vec2 Size() const { return _area; }
  void SetSize(engine::Vec2 size) { _area = size; }
  // One-way: a connection that leads back is listed on the other side.
  const std::vector<engine::Ref<Area>>& ConnectedAreas() const { return _additionalConnectedAreas; }
  void Connect(Area* area);
  void Disconnect(Area* area);

  // The nearest point in the rectangle, moved by chance: sideways up to half of the dispersion,
  // down by all and up by half of it, without leaving the rectangle.
  engine::Vec2 GetNearestPositionTo(engine::Vec2 position, engine::Vec2 dispersionSize = {}) const;
  // Anywhere in the rectangle.
  engine::Vec2 GetDispersedPosition() const;
  bool IsInsideArea(engine::Vec2 position) const;

  // Called by navigators only.
  void AddVisitant(NavigationControllerBase* navigator) { AreaVisited.Invoke(navigator); }
  void RemoveVisitant(NavigationControllerBase* navigator) { AreaAbanadoned.Invoke(navigator); }

  // Two connected doors make a passage: who enters the one comes out of the other.
  bool IsDoor() const { return _isDoor; }
  void SetIsDoor(bool isDoor) { _isDoor = isDoor; }
  // Of the door's current look; none while there is none.
  DoorController* Door() const;

  // Whoever enters is drawn at the area's layer and order.
  bool OverrideSortingLayer() const { return _overrideSortingLayer; }
  int Layer() const { return _sortingLayerId.id; }
  int SortingOrder() const { return _sortingOrder; }

 private:
  ENGINE_DESCRIBED(Area);
  friend class AStarPathfinding;

  engine::Ref<engine::SceneObject> _areaCenter;
  std::vector<engine::Ref<Area>> _additionalConnectedAreas;
  engine::Vec2 _area{1, 1};
  bool _isDoor = false;
  engine::Ref<FurnitureHolder> _door;
  bool _overrideSortingLayer = false;
  engine::SortingLayerId _sortingLayerId;
  int _sortingOrder = 0;

  // What the path search notes down, valid for the search of that number.
  struct Note {
    uint64_t search = 0;
    float cost = 0, estimate = 0;
    Area* parent = nullptr;
    bool isClosed = false;
  };
  Note _note;
};

}  // namespace sim
