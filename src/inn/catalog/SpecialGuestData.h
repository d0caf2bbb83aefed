#pragma once

#include "inn/catalog/CharacterData.h"

namespace inn {

// Says whether the inn is in the state that a visitor waits for.
class ISpecialSpawnCondition : public engine::Tracked {
 public:
  virtual bool ShouldSpawn() const = 0;
};

// More than three coins lie in the rooms.
class ThiefSpawnCondition : public ISpecialSpawnCondition {
 public:
  bool ShouldSpawn() const override;
};

// Some room has a guest.
class NudeSpawnCondition : public ISpecialSpawnCondition {
 public:
  bool ShouldSpawn() const override;
};

// Some open room is empty.
class SlowSnailSpawnCondition : public ISpecialSpawnCondition {
 public:
  bool ShouldSpawn() const override;
};

// A visitor with a behaviour of its own, welcome or not.
class SpecialGuestData : public CharacterData {
 public:
  // Draws by chance, at each call. `lastTimeSpawned` is in real seconds since the start.
  bool ShouldSpawn(float lastTimeSpawned) const;

  engine::SceneObject* GuestHolderPrefab() const { return _guestHolderPrefab; }
  float ActiveDuration() const { return _activeDuration; }
  int HitsToLeave() const { return _hitsToLeave; }
  bool RepelWhenHitsLimitExceeded() const { return _repelWhenHitsLimitExceeded; }
  bool AutoRepel() const { return _autoRepel; }

 private:
  ENGINE_DESCRIBED(SpecialGuestData);
  engine::Ref<engine::SceneObject> _guestHolderPrefab;
  float _minTimeToAppear = 0;
  float _maxTimeToAppear = 0;
  float _activeDuration = 60;
  int _hitsToLeave = 10;
  bool _repelWhenHitsLimitExceeded = true;
  bool _autoRepel = true;
  engine::Owned<ISpecialSpawnCondition> _spawnCondition;
};

}  // namespace inn
