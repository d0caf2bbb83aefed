/*
 * Runs a cooldown as a small state machine on top of a shared timer. Initialize comes first, since
 * it alone sets the duration. RegisterTimer gets a timer under the cooldown's id, listens for its
 * completion and enters Cooling; CompleteCooldown lets the timer go and enters Finished.
 */
#include "inn/timers/Cooldown.h"

#include "engine/app/Platform.h"
#include "engine/core/Type.h"
#include "engine/platform/Log.h"
#include "toolkit/records/TimersController.h"

namespace inn {

using engine::DateTime;

ENGINE_ENUM(Cooldown::CooldownState, Idle, Cooling, Finished);

namespace {
DateTime UtcNow() {
  return engine::Platform::Current().clock->UtcNow();
}
}  // namespace

void Cooldown::Initialize(CooldownState status, int64_t startTicks, float durationInSeconds) {
  _status = status;
  _startTicks = startTicks;
  _duration = static_cast<double>(durationInSeconds);
  if (!IsCooling()) return;
  // With a duration of 60 seconds, a start 100 seconds ago completes here, while one 20 seconds
  // ago registers a timer with 40 left.
  if ((UtcNow() - DateTime(_startTicks)).TotalSeconds() >= _duration) {
    CompleteCooldown();
  } else {
    RegisterTimer();
  }
}

void Cooldown::StartCoolingNow() {
  if (IsCooling()) return;
  _startTicks = UtcNow().Ticks();
  RegisterTimer();
}

void Cooldown::RegisterTimer() {
  _timer = toolkit::TimersController::Instance()->AddTimer(_id, DateTime(_startTicks),
                                                           static_cast<float>(_duration));
  _timer->Completed.Add(this, &Cooldown::CompleteCooldown);
  _timer->Update();
  ChangeState(CooldownState::Cooling);
}

void Cooldown::CompleteCooldown() {
  // The field is emptied and the listener removed before the timer is finished, so that finishing
  // it doesn't lead back here.
  if (auto timer = std::exchange(_timer, nullptr)) {
    timer->Completed.Remove(this, &Cooldown::CompleteCooldown);
    if (!timer->IsTimerCompleted()) toolkit::TimersController::Instance()->CompleteTimer(_id);
    // One that was just added isn't known there yet.
    if (!timer->IsTimerCompleted()) timer->Finish();
  }
  ChangeState(CooldownState::Finished);
}

void Cooldown::ResetToIdle() {
  if (!IsCooling()) ChangeState(CooldownState::Idle);
}

void Cooldown::ChangeState(CooldownState status) {
  engine::Log::Error("Cooldown changed {0}: {1}", _id, engine::EnumName(status));
  _status = status;
  StatusChanged.Invoke(this);
}

double Cooldown::RemainingSeconds() const {
  return IsCooling() && _timer ? _timer->RemainingSeconds() : 0;
}

double Cooldown::ElapsedPercentage() const {
  return _timer ? _timer->ElapsedSeconds() / _duration : 0;
}

}  // namespace inn
