/*
 * Has a guard watch for an unwanted guest within a stretch of the x axis and repel it. One routine
 * finds the guard's figure, looks around until FindIntruder answers, turns to the intruder and
 * sends it off. It starts over while ForceExecuteAll holds, and otherwise finishes the run and
 * sets the skill cooling.
 */
#include "sim/staff/GuardSkill.h"

#include "engine/core/Random.h"
#include "inn/HotelController.h"
#include "sim/guests/GuestsController.h"
#include "sim/staff/WorkerManagerHolder.h"
#include "sim/staff/WorkersController.h"
#include "sim/visuals/GuestHolder.h"

namespace sim {

using engine::Random;
using engine::Seconds;

ENGINE_TYPE(GuardSkill) {
  type.Base<SkillExecutor>();
  ENGINE_FIELDS(_minXPosition);
}

namespace {

constexpr float kMaxXPosition = 10;

IVisitorsController* UnwantedGuests() {
  auto* guests = inn::HotelController::Instance()->GuestsController<GuestsController>();
  return guests ? guests->UnwantedGuests() : nullptr;
}

}  // namespace

void GuardSkill::StartExecution() {
  StopAllRoutines();
  StartRoutine(StopUnwantedGuests());
}

void GuardSkill::StopExecution() {
  if (_currentHolder) _currentHolder->TransitionToSleeping();
  StopAllRoutines();
}

void GuardSkill::Face(int direction) {
  if (HamsterAnimator* animator = _currentHolder ? _currentHolder->Animator() : nullptr) {
    animator->SetDirection(direction);
  }
}

GuestHolder* GuardSkill::FindIntruder() const {
  IVisitorsController* unwanted = UnwantedGuests();
  GuestHolder* guest = unwanted ? unwanted->CurrentSpecial() : nullptr;
  if (!guest) return nullptr;
  float x = guest->Owner()->Position().x;
  // Both ends are excluded, so a guest at exactly 10 is not yet caught.
  return x > _minXPosition && x < kMaxXPosition ? guest : nullptr;
}

engine::Routine GuardSkill::StopUnwantedGuests() {
  bool goesOn = true;
  while (goesOn) {
    // The guard's figure may start later than the skill.
    while (!_currentHolder || !_currentHolder->Animator()) {
      // Tried again each frame until the figure is found and its animator is loaded.
      _currentHolder = WorkerManagerHolder::Find(_source);
      co_await engine::NextFrame();
    }
    _currentHolder->TransitionToHappy();
    while (!FindIntruder()) {
      // Turns at about 15 of 100 looks, which is roughly every 1.3 seconds.
      if (Random::Value() > 0.85f) Face(Random::Value() > 0.5f ? 1 : -1);
      co_await Seconds(0.2);
    }
    // The figure can go away during the watch; goesOn is still true, so this returns to the search
    // for it.
    if (!_currentHolder) continue;
    _currentHolder->TransitionToRun();
    // Nothing is awaited since the loop above found the intruder, so it is looked up again without
    // a null check. A guard at 3 faces left, -1, to an intruder at 1.
    Face(_currentHolder->Owner()->Position().x > FindIntruder()->Owner()->Position().x ? -1 : 1);
    co_await Seconds(1);
    // Fetched again after the wait rather than kept across it.
    if (IVisitorsController* unwanted = UnwantedGuests()) unwanted->RepelCurrent();
    co_await Seconds(1);
    auto* workers = inn::HotelController::Instance()->WorkersController<WorkersController>();
    goesOn = workers && workers->ForceExecuteAll();
  }
  FinishRun();
  _source->SetSkillStatus(inn::CharacterData::SkillStatus::Cooling);
}

}  // namespace sim
