/*
 * Passes the fever's bus messages on to the listener's events. OnCreate subscribes a handler per
 * message type, and nothing else happens until the bus calls one of them.
 */
#include "sim/fever/FeverListener.h"

namespace sim {

ENGINE_TYPE(FeverListener) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(ListeningStarted, ThermometerUpdated, ListeningFinished, FeverStarted,
                FeverFinished, CooldownStarted, CooldownFinished);
}

void FeverListener::OnCreate() {
  using M = inn::FeverMessages;
  // Generic, because the handlers are member functions with different message types, which one
  // fixed parameter type couldn't take.
  auto listen = [this](auto handler) {
    toolkit::EventBus::Instance().SubscribeListener(this, handler);
  };
  listen(&FeverListener::On<M::FeverListeningStarted, &FeverListener::ListeningStarted>);
  // Has a handler of its own because its event carries a value, which On can't pass.
  listen(&FeverListener::OnThermometer);
  listen(&FeverListener::On<M::FeverListeningFinished, &FeverListener::ListeningFinished>);
  listen(&FeverListener::On<M::FeverStarted, &FeverListener::FeverStarted>);
  listen(&FeverListener::On<M::FeverFinished, &FeverListener::FeverFinished>);
  listen(&FeverListener::On<M::CooldownStarted, &FeverListener::CooldownStarted>);
  listen(&FeverListener::On<M::CooldownFinished, &FeverListener::CooldownFinished>);
}

}  // namespace sim
