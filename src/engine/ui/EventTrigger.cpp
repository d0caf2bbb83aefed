/*
 * Registers the ten event lists as described fields and empties them together.
 */
#include "engine/ui/EventTrigger.h"

namespace engine {

ENGINE_TYPE(EventTrigger) {
  type.Base<Component>();
  ENGINE_FIELDS(down, up, click, enter, exit, beginDrag, drag, endDrag, drop, scroll);
}

void EventTrigger::Clear() {
  // A new event must join this list, or Clear leaves its listeners.
  for (Entry* entry :
       {&down, &up, &click, &enter, &exit, &beginDrag, &drag, &endDrag, &drop, &scroll}) {
    entry->Calls().clear();
    entry->RemoveAll();
  }
}

}  // namespace engine
