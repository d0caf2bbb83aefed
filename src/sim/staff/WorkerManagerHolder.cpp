/*
 * Ties a manager's data to its figure in the scene: changes of use load or unload the look, and
 * changes of skill status drive the bar and raise events. OnStart enters the holder in a shared
 * map, through which Find gives other code the figure of a manager. The transitions pass through
 * Animator and do nothing while there is no look.
 */
#include "sim/staff/WorkerManagerHolder.h"

#include <map>

#include "engine/core/GameRun.h"
#include "sim/staff/SkillBar.h"
#include "sim/visuals/HamsterController.h"

namespace sim {

using inn::CharacterData;

ENGINE_TYPE(WorkerManagerHolder) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_manager, _skillProgressBar, _useCoolingStartedAlways, _visualContainer,
                CoolingStarted, CoolingStartedFromStart, SkillExecutionStarted, ManagerEnabled,
                ManagerDisabled);
  ENGINE_METHODS(TransitionToHi, TransitionToHappy, TransitionToRun, TransitionToSleeping);
}

namespace {

struct Managers {
  std::map<const CharacterData*, engine::Ref<WorkerManagerHolder>> holders;
};

}  // namespace

WorkerManagerHolder* WorkerManagerHolder::Find(const CharacterData* manager) {
  auto& holders = engine::State<Managers>().holders;
  auto found = holders.find(manager);
  return found == holders.end() ? nullptr : found->second.Get();
}

void WorkerManagerHolder::OnStart() {
  // Overwrites the entry of an earlier holder for the same manager, so Find returns the latest to
  // start.
  engine::State<Managers>().holders[_manager] = this;
  _manager->UseData().UseStateChanged.Add(this, &WorkerManagerHolder::OnUseChanged);
  _manager->SkillStatusChanged.Add(this, &WorkerManagerHolder::OnSkillStatusChanged);
  // Replays the present status while _initialized is still false; that is how a cooldown already
  // running at the start is told from one that begins later.
  OnSkillStatusChanged(_manager);
  _initialized = true;
}

void WorkerManagerHolder::OnDestroy() {
  if (!_manager) return;
  // A newer holder may have taken over the entry, and it must stay then.
  if (Find(_manager) == this) engine::State<Managers>().holders.erase(_manager);
}

void WorkerManagerHolder::OnSkillStatusChanged(CharacterData* manager) {
  // A manager out of use moves no bar and raises no skill events.
  if (!manager->UseData().IsInUse()) return;
  switch (manager->GetSkillStatus()) {
    case CharacterData::SkillStatus::Cooling:
      // Ends an earlier fill routine, so that two never write to the bar at once.
      StopAllRoutines();
      StartRoutine(FillWhileCooling(_manager, _skillProgressBar));
      (_initialized || _useCoolingStartedAlways ? CoolingStarted : CoolingStartedFromStart)
          .Invoke();
      break;
    case CharacterData::SkillStatus::Executing:
      StopAllRoutines();
      if (_skillProgressBar) _skillProgressBar->SetValue(1);
      SkillExecutionStarted.Invoke();
      break;
    case CharacterData::SkillStatus::None:
      break;
  }
}

void WorkerManagerHolder::OnUseChanged(inn::UseData& use) {
  // Being in use is not enough: a manager still locked has its look unloaded and is reported as
  // disabled.
  if (use.IsInUse() && _manager->UnlockData().IsUnlocked()) {
    _visualContainer->LoadVisuals(*_manager);
    ManagerEnabled.Invoke();
  } else {
    _visualContainer->UnloadVisuals();
    ManagerDisabled.Invoke();
  }
}

HamsterAnimator* WorkerManagerHolder::Animator() const {
  engine::SceneObject* look = _visualContainer ? _visualContainer->CurrentVisuals() : nullptr;
  auto* hamster = look ? look->Get<HamsterController>() : nullptr;
  return hamster ? hamster->Animator() : nullptr;
}

void WorkerManagerHolder::TransitionToHi() {
  if (HamsterAnimator* animator = Animator()) animator->TransitionToHi();
}
void WorkerManagerHolder::TransitionToHappy() {
  if (HamsterAnimator* animator = Animator()) animator->TransitionToHappy();
}
void WorkerManagerHolder::TransitionToRun() {
  if (HamsterAnimator* animator = Animator()) animator->TransitionToRunning();
}
void WorkerManagerHolder::TransitionToSleeping() {
  if (HamsterAnimator* animator = Animator()) animator->TransitionToSleep();
}

}  // namespace sim
