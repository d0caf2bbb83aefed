#pragma once

#include <vector>

#include "inn/messages/GameplayMessages.h"
#include "sim/staff/SkillExecutor.h"
#include "toolkit/core/EventBus.h"

namespace sim {

class IQueue;
class LocationQueue;
class NormalGuestHolder;

// Sends staff to the guests whose orders the player takes, at all times. While the skill runs, it
// takes the orders itself.
class ReceptionistSkill : public SkillExecutor {
 public:
  void OnStart() override;
  void StartExecution() override;
  void StopExecution() override;

  // Serves a guest who waits for room service; false when it does not. With nobody free the cook
  // brings the food, and no tip is paid.
  bool AttendGuest(NormalGuestHolder* guest);

 private:
  ENGINE_DESCRIBED(ReceptionistSkill);
  void OnStaffRequested(toolkit::IEventPublisher*, const inn::StaffRequested& message);
  engine::Routine StaffWorking(engine::Ref<inn::CharacterData> staff,
                               engine::Ref<NormalGuestHolder> guest);
  engine::Routine CookVisiting(engine::Ref<NormalGuestHolder> guest);
  engine::Routine AcceptOrders();

  std::vector<engine::Ref<LocationQueue>> _roomQueues;
  std::vector<engine::Ref<NormalGuestHolder>> _attendedGuests;
  engine::RoutineHandle _acceptOrdersCoroutine;
  engine::Ref<engine::SceneObject> _puffParticlePrefab;
  engine::Ref<engine::SceneObject> _cookPrefab;
};

}  // namespace sim
