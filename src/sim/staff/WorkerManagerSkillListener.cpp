/*
 * Passes a manager's skill status and use state on as events, and fills a bar during the cooldown
 * if there is one. Listen subscribes and then replays the present status, so a listener that comes
 * late still catches up.
 */
#include "sim/staff/WorkerManagerSkillListener.h"

#include "sim/staff/SkillBar.h"

namespace sim {

using inn::CharacterData;

ENGINE_TYPE(WorkerManagerSkillListener) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_manager, _skillProgressBar, CoolingStarted, SkillExecutionStarted, ManagerEnabled,
                ManagerDisabled);
}

void WorkerManagerSkillListener::OnEnable() {
  // On the first enabling OnStart does the subscribing; without the flag both could subscribe and
  // each change would be reported twice.
  if (_isInitialized) Listen();
}

void WorkerManagerSkillListener::OnStart() {
  Listen();
  _isInitialized = true;
}

void WorkerManagerSkillListener::Listen() {
  // The subscriptions hold only while the component is enabled, so OnEnable has to add them anew
  // each time.
  _manager->UseData().UseStateChanged.Add(WhileEnabled(this),
                                          &WorkerManagerSkillListener::OnUseChanged);
  _manager->SkillStatusChanged.Add(WhileEnabled(this),
                                   &WorkerManagerSkillListener::OnSkillStatusChanged);
  OnSkillStatusChanged(_manager);
}

void WorkerManagerSkillListener::OnSkillStatusChanged(CharacterData* manager) {
  switch (manager->GetSkillStatus()) {
    case CharacterData::SkillStatus::Cooling:
      if (_skillProgressBar) {
        StopAllRoutines();
        StartRoutine(FillWhileCooling(_manager, _skillProgressBar));
      }
      CoolingStarted.Invoke();
      break;
    case CharacterData::SkillStatus::Executing:
      SkillExecutionStarted.Invoke();
      if (_skillProgressBar) _skillProgressBar->SetValue(1);
      break;
    case CharacterData::SkillStatus::None:
      break;
  }
}

void WorkerManagerSkillListener::OnUseChanged(inn::UseData& use) {
  (use.IsInUse() ? ManagerEnabled : ManagerDisabled).Invoke();
}

}  // namespace sim
