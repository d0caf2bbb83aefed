#pragma once

#include <map>
#include <string_view>
#include <vector>

#include "inn/Simulation.h"
#include "inn/catalog/CharacterData.h"
#include "inn/catalog/ProductsCatalogData.h"
#include "inn/messages/FeverMessages.h"
#include "sim/staff/SkillExecutor.h"
#include "sim/visuals/VisualContainer.h"
#include "toolkit/core/EventBus.h"

namespace sim {

// Hires managers and staff, runs the managers' skills by the clock and knows who of the staff is
// free.
class WorkersController : public engine::Component,
                          public inn::IWorkersController,
                          public toolkit::IEventPublisher {
 public:
  using Workers = std::vector<engine::Ref<inn::CharacterData>>;

  engine::Event<inn::CharacterData*> ManagerEnabled;
  engine::Event<inn::CharacterData*> StaffEnabled;
  // The text shown when a staff member finds no place.
  static constexpr const char* StaffMessage = "InfoTxtAlertStaffsWorking";
  static constexpr size_t kMaxActiveStaff = 6;

  void OnCreate() override;
  void OnEnable() override { CheckSkillRunner(); }
  void OnStart() override { HireReservedStaff(); }

  const Workers& ActiveManager() const { return _activeManagers; }
  const Workers& ActiveStaff() const { return _activeStaff; }
  // A fever runs: so do all skills.
  bool ForceExecuteAll() const { return _forceExecuteAll; }

  // Hard currency for the first recruitment, and for another one right after it.
  double StaffCost() const override { return GetUnlockedStaffCount() > 0 ? 15 : 5; }
  double ConsecutiveStaffCost() const { return 12; }
  int GetUnlockedStaffCount() const;
  bool HasAvailableLockedStaff() const;
  inn::CharacterData* GetRandomLockedStaff() const;
  // Draws the one whom the player has just paid for. It is hired by the next call, or when the game
  // starts again.
  inn::CharacterData* ReserveStaff();
  // None when nobody waits.
  inn::CharacterData* HireReservedStaff();

  enum Kind { kManagers, kStaff };
  std::vector<inn::CharacterData*> Catalog(Kind kind) const;
  // The ids are the names of the workers' inventory items. False when no locked one is called so.
  bool UnlockStaff(std::string_view id);
  void UnlockStaff(inn::CharacterData* staff);
  bool UnlockManager(std::string_view id);
  void UnlockManager(inn::CharacterData* manager) override;

  bool HasAvailableStaff() const { return _workingStaff.size() < _activeStaff.size(); }
  // Someone free, by chance; none when all work.
  inn::CharacterData* PutStaffToWork();
  void PutStaffToRest(inn::CharacterData* staff);
  // Active and with the staff member's look; it waits far off the screen.
  VisualContainer* GetStaffVisuals(inn::CharacterData* staff);
  // Who was dismissed has none any more: its figure may be another's by now.
  void HideStaffVisuals(inn::CharacterData* staff);

  // Shares: 0.1 is 10 %.
  float GetTopStaffTip() const;
  float GetAverageStaffTip() const;

 private:
  ENGINE_DESCRIBED(WorkersController);
  inn::CharacterData* FindLocked(Kind kind, std::string_view id) const;

  void CreateSkillExecutor(inn::CharacterData* manager);
  void EnableManager(inn::CharacterData* manager);
  void ManagerUnlocked(inn::CharacterData* manager);
  void OnManagerUseChanged(inn::CharacterData* manager);
  void OnStaffUseChanged(inn::CharacterData* staff);
  void AddActiveStaff(inn::CharacterData* staff);
  VisualContainer* CreateStaffVisuals(inn::CharacterData* staff);
  void UnloadStaffVisuals(inn::CharacterData* staff);

  void CheckSkillRunner();
  engine::Routine SkillsRunnerCoroutine();
  void CheckSkillStatus(inn::CharacterData* manager);
  void StartSkill(inn::CharacterData* manager);
  void StopSkill(inn::CharacterData* manager, bool countProgress);
  void OnFeverStarted(toolkit::IEventPublisher*, const inn::FeverMessages::FeverStarted&);
  void OnFeverFinished(toolkit::IEventPublisher*, const inn::FeverMessages::FeverFinished&);

  engine::Ref<inn::CatalogGroup> _workers;
  engine::Ref<engine::SceneObject> _visualContainerPrefab;
  Workers _activeManagers, _activeStaff, _workingStaff;
  std::map<inn::CharacterData*, engine::Ref<SkillExecutor>> _skills;
  std::map<inn::CharacterData*, engine::Ref<VisualContainer>> _staffVisuals;
  engine::RoutineHandle _skillsRunner;
  bool _forceExecuteAll = false;
};

}  // namespace sim
