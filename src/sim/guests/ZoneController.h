#pragma once

#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Math.h"
#include "inn/Simulation.h"

namespace inn {
class FurnitureData;
}

namespace sim {

class Area;
class IQueue;
class LocationQueue;
class NormalGuestHolder;
class QueueSelector;

// An extra zone that guests visit: a service point, places to rest, and guests who stroll about
// until they are served or lose patience.
class ZoneController : public engine::Component, public inn::IZoneController {
 public:
  // Doesn't ask whether there is room.
  void SendGuestToZone(inn::IGuestStay* guest) override;
  // The guest has arrived.
  void AddGuestToZoneService(NormalGuestHolder* guest);
  // After the service. False when no place was free: the guest has paid and goes on.
  bool AddGuestToRest(NormalGuestHolder* guest);
  LocationQueue* GetRandomAvailableQueue() const;

  inn::ZoneData* Zone() const override { return _zone; }
  inn::FurnitureData* TipsCounter() const { return _tipsCounter; }
  bool IsAvailable() const override;
  int TotalGuests() const;
  bool HasAvailableCapacity() const override;
  bool DropsLimitReached() const;
  // So many coins that the player should hear of them.
  bool ShouldNotifyDrops() const;

  engine::SceneObject* EntryPoint() const { return _entryPoint; }
  Area* EntryArea() const { return _entryArea; }
  Area* MainArea() const { return _mainZoneArea; }
  const std::vector<engine::Ref<Area>>& WalkableAreas() const { return _walkableAreas; }
  Area* GetRandomWalkableArea() const;
  // The main area when no other lies below.
  Area* GetNearestAreaBelow(engine::Vec3 position) const;
  // None when the zone has no walkable areas.
  Area* GetPreciseNearestArea(engine::Vec3 position) const;

  void OnCreate() override;
  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(ZoneController);
  engine::Routine AttendCoroutine();
  engine::Routine ExploreCoroutine();
  void StartRoutines();
  void AttendClosest();
  void Stroll(NormalGuestHolder* guest) const;
  void StrollOne();
  void LetFirstLeave();
  bool IsGuestValid(const NormalGuestHolder* guest) const;
  NormalGuestHolder* FindClosestPendingGuest(engine::Vec3 position) const;
  void RemovePending(const NormalGuestHolder* guest);
  int LyingCoins() const;
  void LogTo(bool enabled, const std::string& text) const;

  engine::Ref<inn::ZoneData> _zone;
  engine::Ref<inn::FurnitureData> _tipsCounter;
  engine::Ref<IQueue> _serviceQueue;
  engine::Ref<QueueSelector> _restQueues;
  engine::Ref<engine::SceneObject> _entryPoint;
  engine::Ref<Area> _entryArea;
  engine::Ref<Area> _mainZoneArea;
  std::vector<engine::Ref<Area>> _walkableAreas;
  bool _pendingGuestsShouldExplore = true;
  float _leaveProbability = 0.1f;
  float _exploreProbability = 0.1f;  // at each tick
  float _minTimeToLeave = 5;
  std::vector<engine::Ref<NormalGuestHolder>> _pendingGuests;
  engine::RoutineHandle _attending, _exploring;
  std::string _dropName;
  bool _logAttengGuests = false;
  bool _logExploration = false;
};

}  // namespace sim
