/*
 * Connects a component to the fever messages for as long as it exists. OnCreate subscribes and
 * OnDestroy unsubscribes, both by walking the same list of handlers.
 */
#include "inn/fever/FeverListener.h"

namespace inn {

ENGINE_TYPE(FeverListener) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(ListeningStarted, ThermometerUpdated, ListeningFinished, FeverStarted,
                FeverFinished, CooldownStarted, CooldownFinished);
}

// The single list of handlers. A message added here is both subscribed and unsubscribed, so no
// handler can be left on the bus by one side forgetting it.
template <class Visit>
void FeverListener::ForEachListener(Visit visit) {
  using M = FeverMessages;
  visit(&FeverListener::On<M::FeverListeningStarted, &FeverListener::ListeningStarted>);
  // The one message with a handler of its own instead of the On template.
  visit(&FeverListener::OnThermometer);
  visit(&FeverListener::On<M::FeverListeningFinished, &FeverListener::ListeningFinished>);
  visit(&FeverListener::On<M::FeverStarted, &FeverListener::FeverStarted>);
  visit(&FeverListener::On<M::FeverFinished, &FeverListener::FeverFinished>);
  visit(&FeverListener::On<M::CooldownStarted, &FeverListener::CooldownStarted>);
  visit(&FeverListener::On<M::CooldownFinished, &FeverListener::CooldownFinished>);
}

void FeverListener::OnCreate() {
  ForEachListener(
      [this](auto handler) { toolkit::EventBus::Instance().SubscribeListener(this, handler); });
}

void FeverListener::OnDestroy() {
  ForEachListener(
      [this](auto handler) { toolkit::EventBus::Instance().UnsubscribeListener(this, handler); });
}

}  // namespace inn
