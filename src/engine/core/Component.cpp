/*
 * Combines a component's own switch with its owner's activity and passes the outcome to the
 * current run's world and routine scheduler. A `GameRun` must exist whenever either is reached.
 */
#include "engine/core/Component.h"

#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"

namespace engine {

const std::string& Component::Name() const {
  return _owner->Name();
}

bool Component::IsActiveAndEnabled() const {
  return _enabled && _owner->IsActive();
}

void Component::SetEnabled(bool enabled) {
  if (enabled == _enabled) return;
  _enabled = enabled;
  // Under an inactive owner only the flag changes; `Instantiate` sets up its copies this way
  // before it activates them.
  if (!_owner->IsActive()) return;
  World& world = GameRun::Current().world;
  if (enabled) {
    world.Activate(this);
  } else {
    world.Deactivate(this);
  }
}

RoutineHandle Component::StartRoutine(Routine routine) {
  if (!IsActiveAndEnabled()) {
    Log::Warning("{} can't start a routine: it is inactive", Name());
    return {};
  }
  return GameRun::Current().routines.Start(this, std::move(routine));
}

void Component::StopRoutine(RoutineHandle& routine) {
  GameRun::Current().routines.Stop(routine);
  routine = {};
}

void Component::StopAllRoutines() {
  if (_firstRoutine) GameRun::Current().routines.StopAll(this);
}

}  // namespace engine
