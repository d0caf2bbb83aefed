/*
 * Supplies the bodies of the event asset, its listener and the numbered responses. Sending walks a
 * copy of the listener list from its end, so a response may enable or disable listeners meanwhile;
 * one added during the call waits for the next.
 */
#include "framework/helpers/GameEvent.h"

#include "engine/core/SceneObject.h"

namespace framework {

ENGINE_TYPE(GameEvent) {
  ENGINE_METHODS(Send);
}

ENGINE_TYPE(GameEventListener) {
  ENGINE_FIELDS(Event, Response);
  ENGINE_METHODS(OnEventSend);
}

ENGINE_TYPE(EventsList) {
  ENGINE_FIELDS(events);
  ENGINE_METHODS(InvokeEvent);
}

void GameEvent::Send() {
  CallAll([](GameEventListener& listener) { listener.OnEventSend(); });
}

void GameEvent::ShowListeners() {
  engine::Log::Info("<color=magenta>{}</color>", std::string(43, '#'));
  EventAsset::ShowListeners();
}

void GameEventListener::OnEnable() {
  if (Event) Event->RegisterListener(this);
}

void GameEventListener::OnDisable() {
  // `Event` has to be the same one as in OnEnable, because only this event's list is searched.
  if (Event) Event->UnregisterListener(this);
}

void EventsList::InvokeEvent(int index) {
  if (index >= 0 && static_cast<size_t>(index) < events.size()) {
    events[static_cast<size_t>(index)].Invoke();
  }
}

}  // namespace framework
