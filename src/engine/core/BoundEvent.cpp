/*
 * Runs the calls that authored data binds to an event, in order, each with its own fixed argument
 * or else the event's.
 */
#include "engine/core/BoundEvent.h"

#include "engine/platform/Log.h"

namespace engine {

void BoundEventBase::InvokeCalls(const Argument& passed) const {
  if (_calls.empty()) return;
  // A copy, since a called method may change the list.
  std::vector<BoundCall> calls = _calls;
  for (const BoundCall& call : calls) {
    Object* target = call.target;
    // An earlier call may have doomed this target.
    if (!target || target->IsDoomed()) continue;
    if (!call.method->call(*call.method, dynamic_cast<void*>(target),
                           call.hasArgument ? call.argument : passed)) {
      Log::Error("{}.{} can't take what the event passes", target->Name(), call.method->name);
    }
  }
}

}  // namespace engine
