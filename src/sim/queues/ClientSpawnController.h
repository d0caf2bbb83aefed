#pragma once

#include <deque>

#include "engine/core/Component.h"
#include "inn/messages/GameplayMessages.h"

namespace inn {
class FurnitureData;
class NormalGuestData;
}  // namespace inn

namespace sim {

class Area;
class BoatHolder;
class LocationQueue;
class NormalGuestHolder;
class ZoneController;

// Makes the guests: by boat, or on foot in a zone. Refuses them while the inn is full.
class ClientSpawnController : public engine::Component, public toolkit::IEventPublisher {
 public:
  // Boats at the dock; guests beyond them wait as a mere number.
  static constexpr int VisibleQueue = 4;

  // A guest of that kind, or of any. One that is refused comes with a later request.
  void SpawnClient(inn::NormalGuestData* guest = nullptr);
  void SpawnGuestAtZone(ZoneController* zone);
  // A guest out of the pool, not placed anywhere.
  NormalGuestHolder* SpawnRawGuest(inn::NormalGuestData* guest);

  int HotelAvailableCapacity() const;
  int HotelMaxCapacity() const;
  int DockQueueSize() const;
  int CurrentQueueSize() const;
  int CurrentGuestsInHotel() const;
  int MaxGuestCapacity() const { return _queueMaxCapacity + HotelMaxCapacity(); }
  bool HasAvailableHousing() const { return CurrentGuestsInHotel() < MaxGuestCapacity(); }
  int TotalAvailableCapacity() const {
    return HotelAvailableCapacity() + _queueMaxCapacity - CurrentQueueSize();
  }
  int QueueMaxCapacity() const { return _queueMaxCapacity; }
  LocationQueue* DockQueue() const { return _dockQueue; }
  int VirtualQueue() const { return _virtualQueue; }
  void SetVirtualQueue(int count);

  void OnDockQueueChanged(int boats);

  void OnStart() override;

 private:
  ENGINE_DESCRIBED(ClientSpawnController);
  bool IsDockFull() const;
  void CreateGuestInstance();
  BoatHolder* GetBoatInstance();
  // Those asked for first; none when no kind is unlocked.
  inn::NormalGuestData* GetNextGuestData();

  engine::Ref<engine::SceneObject> _boatTemplate;
  engine::Ref<inn::FurnitureData> _boatData;
  int _queueMaxCapacity = 30;
  engine::Ref<engine::SceneObject> _guestTemplate;
  engine::Ref<Area> _spawnArea;
  engine::Ref<LocationQueue> _dockQueue;
  int _virtualQueue = 0;
  inn::DockQueueChanged _dockQueueChangedMessage;
  std::deque<engine::Ref<inn::NormalGuestData>> _guestsQueue;
};

}  // namespace sim
