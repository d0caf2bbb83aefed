#pragma once

#include <vector>

#include "sim/staff/SkillExecutor.h"

namespace sim {

class Drop;
class RoomController;

// A maid pops up wherever something lies in the rooms and picks it up.
class MaidSkill : public SkillExecutor {
 public:
  void OnStart() override;
  void StartExecution() override;
  void StopExecution() override;

 private:
  ENGINE_DESCRIBED(MaidSkill);
  engine::Routine CleanCoroutine();
  // Dirt before coins, room by room; none when all is clean.
  Drop* FindDrop() const;
  void SendAway(bool hides);
  void Puff();

  engine::Ref<engine::SceneObject> _maidPrefab;
  engine::Ref<engine::SceneObject> _puffParticlePrefab;
  float _frequency = 0.3f;
  std::vector<engine::Ref<RoomController>> _rooms;
  engine::Ref<engine::SceneObject> _maidInstance;
};

}  // namespace sim
