/*
 * Fills the free capacity of the inn with a quick wave of guests, then lets the skill cool down.
 * While ForceExecuteAll holds, the routine repeats the wave once enough room is free again;
 * otherwise it finishes after one.
 */
#include "sim/staff/CaptainSkill.h"

#include "inn/HotelController.h"
#include "sim/queues/ClientSpawnController.h"
#include "sim/staff/WorkersController.h"

namespace sim {

using engine::Seconds;
using SkillStatus = inn::CharacterData::SkillStatus;

ENGINE_TYPE(CaptainSkill) {
  type.Base<SkillExecutor>();
  ENGINE_FIELDS(_coolDown, _initialWait, _minAvailableCapacityToRepeat);
}

namespace {

constexpr double kStep = 0.05;  // between two guests, and between two looks at the capacity

}  // namespace

void CaptainSkill::StartExecution() {
  StopAllRoutines();
  StartRoutine(Spawn());
}

engine::Routine CaptainSkill::Spawn() {
  auto* hotel = inn::HotelController::Instance();
  // Asked anew at each use, because the state can change during the waits.
  auto hasFever = [hotel] {
    auto* workers = hotel->WorkersController<WorkersController>();
    return workers && workers->ForceExecuteAll();
  };
  while (true) {
    co_await Seconds(_initialWait);
    engine::Ref<ClientSpawnController> spawner = hotel->Spawner<ClientSpawnController>();
    if (!spawner) co_return;
    // The size of the wave is fixed at its start, so places freed meanwhile do not prolong it. A
    // capacity of 12 means 12 calls in about 0.6 seconds.
    for (int left = spawner->TotalAvailableCapacity(); left > 0; --left) {
      spawner->SpawnClient();
      co_await Seconds(kStep);
    }
    co_await Seconds(_coolDown);
    _source->SetSkillStatus(SkillStatus::Cooling);
    while (hasFever() && spawner->TotalAvailableCapacity() < _minAvailableCapacityToRepeat) {
      co_await Seconds(kStep);
    }
    if (!hasFever()) break;
    _source->SetSkillStatus(SkillStatus::Executing);
  }
  FinishRun();
}

}  // namespace sim
