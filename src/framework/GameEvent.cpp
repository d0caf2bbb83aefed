/*
 * Ties authored events to objects in the scene. A listener is registered with the event it names
 * while it is enabled, and sending the event invokes each called listener's authored response. A
 * separate component holds a list of responses that are picked by number.
 */
#include "framework/GameEvent.h"

#include "engine/core/SceneObject.h"

namespace framework {

ENGINE_TYPE(GameEvent) {
  type.Method("Send", &GameEvent::Send);
}

ENGINE_TYPE(GameEventListener) {
  type.Field("Event", &GameEventListener::Event);
  type.Field("Response", &GameEventListener::Response);
  type.Method("OnEventSend", &GameEventListener::OnEventSend);
}

ENGINE_TYPE(EventsList) {
  type.Field("events", &EventsList::events);
  type.Method("InvokeEvent", &EventsList::InvokeEvent);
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
  if (Event) Event->UnregisterListener(this);
}

void EventsList::InvokeEvent(int index) {
  // The sign is tested before the cast, because -1 as a size_t would be a huge number.
  if (index >= 0 && static_cast<size_t>(index) < events.size()) {
    events[static_cast<size_t>(index)].Invoke();
  }
}

}  // namespace framework
