/*
 * Decides whether a special visitor may appear now: first the waiting time, then a random draw,
 * then the visitor's own condition. The conditions here search the rooms, so they run last, and
 * only when the cheaper tests have passed.
 */
#include "inn/catalog/SpecialGuestData.h"

#include <algorithm>

#include "engine/core/GameRun.h"
#include "inn/Simulation.h"

namespace inn {

ENGINE_TYPE(ThiefSpawnCondition) {}
ENGINE_TYPE(NudeSpawnCondition) {}
ENGINE_TYPE(SlowSnailSpawnCondition) {}

ENGINE_TYPE(SpecialGuestData) {
  type.Base<CharacterData>();
  ENGINE_FIELDS(_guestHolderPrefab, _minTimeToAppear, _maxTimeToAppear, _activeDuration,
                _hitsToLeave, _repelWhenHitsLimitExceeded, _autoRepel, _spawnCondition);
}

bool ThiefSpawnCondition::ShouldSpawn() const {
  int coins = 0;
  // The sum runs over all rooms together: 2, 1 and 1 make 4, which is enough.
  for (const IRoom* room : engine::FindAll<IRoom>()) coins += room->CurrentCurrencies();
  return coins > 3;
}

bool NudeSpawnCondition::ShouldSpawn() const {
  return std::ranges::any_of(engine::FindAll<IRoom>(), &IRoom::HasGuestInFirstSpot);
}

bool SlowSnailSpawnCondition::ShouldSpawn() const {
  return std::ranges::any_of(engine::FindAll<IRoom>(), [](const IRoom* room) {
    return room->IsAvailable() && room->GetCurrentUsedCount() == 0;
  });
}

bool SpecialGuestData::ShouldSpawn(float lastTimeSpawned) const {
  double passed = engine::Time::SinceStartup() - static_cast<double>(lastTimeSpawned);
  if (passed < static_cast<double>(_minTimeToAppear)) return false;
  // A visitor without a condition depends on the draw alone.
  return engine::Random::Value() > 0.5f && (!_spawnCondition || _spawnCondition->ShouldSpawn());
}

}  // namespace inn
