#pragma once

#include <string>

#include "engine/core/Component.h"
#include "engine/motion/Curve.h"
#include "toolkit/core/EventBus.h"

namespace inn {
class ZoneData;
}

namespace sim {

// Brings guests into a zone by themselves, the more the better the inn's reputation.
class AutoSpawner : public engine::Component, public toolkit::IEventPublisher {
 public:
  // One guest, now.
  void TestSpawn();

  void OnEnable() override;
  void OnStart() override;

 private:
  ENGINE_DESCRIBED(AutoSpawner);
  engine::Routine WaitForTutorialCoroutine();
  engine::Routine SpawnCoroutine();
  float GetSpawnProbability() const;
  bool Roll() const;
  void Log(const std::string& text) const;

  int _maxSpawnPerCycle = 2;
  int _minSpawnPerCycle = 1;
  float _cycleDuration = 50;
  float _cycleSpan = 10;  // rest at the end
  float _checkSpawnEveryXSeconds = 2;
  engine::Curve _spawnProbabilityCurve;  // from the reputation
  engine::Ref<inn::ZoneData> _zone;
  bool _debug = false;
  bool _hasStarted = false;
};

}  // namespace sim
