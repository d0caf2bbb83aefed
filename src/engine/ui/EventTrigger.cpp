#include "engine/ui/EventTrigger.h"

namespace engine {

ENGINE_TYPE(EventTrigger) {
  type.Base<Component>();
  type.Field("down", &EventTrigger::down);
  type.Field("up", &EventTrigger::up);
  type.Field("click", &EventTrigger::click);
  type.Field("enter", &EventTrigger::enter);
  type.Field("exit", &EventTrigger::exit);
  type.Field("beginDrag", &EventTrigger::beginDrag);
  type.Field("drag", &EventTrigger::drag);
  type.Field("endDrag", &EventTrigger::endDrag);
  type.Field("drop", &EventTrigger::drop);
  type.Field("scroll", &EventTrigger::scroll);
}

void EventTrigger::Clear() {
  for (Entry* entry :
       {&down, &up, &click, &enter, &exit, &beginDrag, &drag, &endDrag, &drop, &scroll}) {
    entry->Calls().clear();
    entry->RemoveAll();
  }
}

}  // namespace engine
