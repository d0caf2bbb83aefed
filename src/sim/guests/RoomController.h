#pragma once

#include <vector>

#include "engine/core/BoundEvent.h"
#include "engine/core/Component.h"
#include "inn/Simulation.h"
#include "inn/messages/GameplayMessages.h"

namespace inn {
class FurnitureSkinData;
}

namespace sim {

class Area;
class Drop;
class FurnitureSource;
class LocationQueue;
class QueueSelector;

// A room: open once it has a skin, for one guest or, from level 1 on, for two.
class RoomController : public engine::Component,
                       public toolkit::IEventPublisher,
                       public inn::IRoom {
 public:
  void SetUnlocked(bool unlocked);
  void Unlock() { SetUnlocked(true); }
  void Lock() { SetUnlocked(false); }
  void SetQueueOpen(bool open);
  // The room has as much lying about as it can hold.
  void RoomDropsFilled();

  // Coins and dirt on the floor. The getters pick one by chance, or give none.
  int CurrentCurrencies() const override;
  int CurrentTrashes() const;
  Drop* GetCurrency() const;
  Drop* GetTrash() const;

  QueueSelector* RoomQueue() const { return _roomQueue; }
  Area* RoomFloor() const { return _roomFloor; }
  FurnitureSource* Source() const { return _furnitureSource; }

  // inn::IRoom
  bool IsAvailable() const override;
  int GetCurrentUsedCount() const override;
  bool HasGuestInFirstSpot() const override;

  void OnSkinChanged(inn::FurnitureSkinData* skin) { SetUnlocked(skin != nullptr); }
  void OnDropsCollected(const std::string& type);

  void OnCreate() override;
  void OnStart() override;

 private:
  ENGINE_DESCRIBED(RoomController);
  engine::Ref<QueueSelector> _roomQueue;
  engine::Ref<engine::SceneObject> _lockedContainer;
  engine::Ref<engine::SceneObject> _unlockedContainer;
  bool _isUnlocked = false;
  engine::Ref<FurnitureSource> _furnitureSource;
  engine::Ref<LocationQueue> _oneSpotQueue;
  std::vector<engine::Ref<LocationQueue>> _twoSpotsQueue;
  engine::Ref<Area> _roomFloor;
  engine::BoundEvent<> _dropsFilled;
  engine::BoundEvent<> _dropsCleared;
  inn::RoomDropsFilled _dropsFilledEvent;
};

// The lock on a room that nobody has bought yet; opens the shop there.
class RoomLock : public engine::Component, public toolkit::IEventPublisher {
 public:
  void OnLockClicked();

 private:
  ENGINE_DESCRIBED(RoomLock);
  engine::Ref<FurnitureSource> _source;
};

}  // namespace sim
