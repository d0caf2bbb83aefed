#pragma once

#include <vector>

#include "engine/core/BoundEvent.h"
#include "inn/Simulation.h"
#include "inn/catalog/ZoneData.h"
#include "toolkit/core/StageSingleton.h"

namespace sim {
class Area;
class ClientSpawnController;
class FoodServiceController;
class GuestReviewsController;
class GuestsController;
class LocationQueue;
class QueueSelector;
class WorkersController;
class ZoneController;
}  // namespace sim

namespace inn {

// The root of the inn: its zones, and the way to everything that lives in it.
//
// The accessors find the component on the object that the scene names; include its header.
class HotelController : public toolkit::StageSingleton<HotelController> {
 public:
  engine::BoundEvent<> CurrentZoneChanged;
  engine::Event<CharacterData*> GuestDeparted;

  ZonesGroup* Zones() const { return _zones; }
  ZoneData* CurrentZone() const { return _currentZone; }
  bool IsInitialized() const { return _isInitialized; }
  void SelectZone(ZoneData* zone);
  bool IsZoneUnlocked(int index) const;
  // None for an index that no zone has.
  ZoneData* GetZoneData(int index) const;
  // Those that every bundle opens.
  void UnlockAllZones();

  template <class T = sim::ClientSpawnController>
  T* Spawner() const {
    return Part<T>(_spawner);
  }
  template <class T = sim::WorkersController>
  T* WorkersController() const {
    return Part<T>(_workersController);
  }
  template <class T = sim::GuestsController>
  T* GuestsController() const {
    return Part<T>(_guestsController);
  }
  template <class T = sim::FoodServiceController>
  T* FoodServiceController() const {
    return Part<T>(_foodServiceController);
  }
  template <class T = sim::GuestReviewsController>
  T* GuestReviewsController() const {
    return Part<T>(_guestReviewsController);
  }
  template <class T = sim::LocationQueue>
  T* Reception() const {
    return Part<T>(_reception);
  }
  template <class T = sim::QueueSelector>
  T* Rooms() const {
    return Part<T>(_rooms);
  }
  template <class T = sim::Area>
  T* ExiteArea() const {
    return Part<T>(_exiteArea);
  }
  template <class T = sim::Area>
  T* LobbyArea() const {
    return Part<T>(_lobbyArea);
  }
  template <class T = sim::Area>
  T* RoomsHallwayArea() const {
    return Part<T>(_roomsHallwayArea);
  }
  engine::SceneObject* ReceptionDesk() const { return _receptionDesk; }
  engine::SceneObject* RoomsHallwayLimit() const { return _roomsHallwayLimit; }
  engine::SceneObject* CafeEntrance() const { return _cafeEntrance; }
  engine::SceneObject* RoomsPoint() const { return _roomsPoint; }

  using ZoneControllers = std::vector<IZoneController*>;
  ZoneControllers ExtraZones() const;
  // By the name of the zone's asset, or by the zone; none without one.
  template <class T = sim::ZoneController>
  T* GetZoneController(std::string_view zoneName) const {
    return dynamic_cast<T*>(FindZoneController(zoneName, nullptr));
  }
  template <class T = sim::ZoneController>
  T* GetZoneController(const ZoneData* zone) const {
    return zone ? dynamic_cast<T*>(FindZoneController({}, zone)) : nullptr;
  }
  bool HasAvailableExtraZones() const;
  bool ShouldVisitOtherZone(float draw, const ZoneControllers& candidates) const;
  bool ShouldVisitOtherZone(float draw) const { return ShouldVisitOtherZone(draw, ExtraZones()); }
  IZoneController* GetRandomAvailableExtraZone(const ZoneControllers& candidates) const;
  IZoneController* GetRandomAvailableExtraZone() const {
    return GetRandomAvailableExtraZone(ExtraZones());
  }
  ZoneControllers GetNonVisitedZonesByGuest(const IGuestStay& guest) const;

  // Sends whoever has finished in a room or a zone to the next one, or home.
  void GuestCompletedZone(engine::Component* navigator);
  void SendGuestToExit(engine::Component* navigator);
  // The guest walked out of the inn.
  void OnGuestLeft(engine::Component* guest);

 protected:
  void InitializeSingleton() override;

 private:
  ENGINE_DESCRIBED(HotelController);

  template <class T>
  static T* Part(const engine::Ref<engine::SceneObject>& object) {
    return object ? object->Get<T>() : nullptr;
  }
  IZoneController* FindZoneController(std::string_view name, const ZoneData* zone) const;

  engine::Ref<ZonesGroup> _zones;
  engine::Ref<ZoneData> _defaultZone;
  engine::Ref<ZoneData> _currentZone;
  engine::Ref<engine::SceneObject> _spawner, _workersController, _guestsController,
      _foodServiceController, _guestReviewsController;
  engine::Ref<engine::SceneObject> _reception, _rooms;
  std::vector<engine::Ref<engine::SceneObject>> _extraZones;
  engine::Ref<engine::SceneObject> _exiteArea, _lobbyArea, _receptionDesk, _roomsHallwayArea,
      _roomsHallwayLimit, _cafeEntrance, _roomsPoint;
  bool _isInitialized = false;
};

}  // namespace inn
