/*
 * Publishes spawn requests for one zone in endless cycles, with the chance read from a curve over
 * the inn's reputation. Nothing is published by the cycles until the tutorial is finished, ten
 * more seconds have passed and the zone is unlocked.
 */
#include "sim/queues/AutoSpawner.h"

#include "engine/core/Random.h"
#include "engine/platform/Log.h"
#include "inn/Neighbours.h"
#include "inn/catalog/ZoneData.h"
#include "inn/economy/EconomyManager.h"
#include "inn/messages/GameplayMessages.h"

namespace sim {

ENGINE_TYPE(AutoSpawner) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_maxSpawnPerCycle, _minSpawnPerCycle, _cycleDuration, _cycleSpan,
                _checkSpawnEveryXSeconds, _spawnProbabilityCurve, _zone, _debug);
  ENGINE_METHODS(TestSpawn);
}

namespace {

constexpr float kSecondsAfterTutorial = 10;

}  // namespace

void AutoSpawner::TestSpawn() {
  toolkit::EventBus::Instance().PublishEvent(
      this, inn::PromoteEvents::SpawnGuestTriggered{.Zone = _zone});
}

void AutoSpawner::OnEnable() {
  // Before `OnStart` has run this starts nothing, so the first start gives one loop and not two.
  if (_hasStarted) StartRoutine(WaitForTutorialCoroutine());
}

void AutoSpawner::OnStart() {
  _hasStarted = true;
  StartRoutine(WaitForTutorialCoroutine());
}

engine::Routine AutoSpawner::WaitForTutorialCoroutine() {
  while (!inn::Neighbours::Current().tutorialFinished(inn::TutorialKeys::TodoGuide)) {
    co_await engine::NextFrame();
  }
  co_await engine::Seconds(kSecondsAfterTutorial);
  co_await SpawnCoroutine();
}

engine::Routine AutoSpawner::SpawnCoroutine() {
  while (!_zone->UnlockData().IsUnlocked()) co_await engine::NextFrame();
  Log("Spawner started");
  while (true) {
    float elapsed = 0;
    int spawned = 0;
    int most = engine::Random::Range(_minSpawnPerCycle, _maxSpawnPerCycle);
    // One roll decides for the whole cycle, and each check rolls again: at a chance of 0.5 about
    // half the cycles stay quiet, and in the others each check has that chance until `most` is
    // reached.
    bool spawns = Roll();
    Log(std::string("Should Spawn: ") + (spawns ? "True" : "False"));
    if (!spawns) Log("Waiting");
    while (spawns && elapsed < _cycleDuration) {
      if (spawned < most) {
        bool spawn = Roll();
        Log(std::string("Will spawn guest ") + (spawn ? "True" : "False"));
        if (spawn) {
          ++spawned;
          TestSpawn();
        }
      }
      co_await engine::Seconds(_checkSpawnEveryXSeconds);
      elapsed += _checkSpawnEveryXSeconds;
    }
    // Keeps the cycles equally long: by default the checks end at 50 seconds and 10 of rest
    // follow, while a quiet cycle waits the full 60.
    co_await engine::Seconds(_cycleDuration + _cycleSpan - elapsed);
  }
}

float AutoSpawner::GetSpawnProbability() const {
  return _spawnProbabilityCurve.Evaluate(
      static_cast<float>(inn::EconomyManager::Instance()->Reputation()));
}

bool AutoSpawner::Roll() const {
  return engine::Random::Value() <= GetSpawnProbability();
}

void AutoSpawner::Log(const std::string& text) const {
  if (_debug) engine::Log::Error(text);
}

}  // namespace sim
