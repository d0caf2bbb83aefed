/*
 * Turns messages about the fever's stages into bindable events without a payload, and thermometer
 * updates into an event that carries the progress.
 */
#pragma once

#include "engine/core/BoundEvent.h"
#include "engine/core/Component.h"
#include "inn/messages/FeverMessages.h"

namespace sim {

// Lets authored scenes show the fever.
class FeverListener final : public engine::Component {
 public:
  engine::BoundEvent<> ListeningStarted;
  engine::BoundEvent<float> ThermometerUpdated;  // 1 is full
  engine::BoundEvent<> ListeningFinished, FeverStarted, FeverFinished;
  engine::BoundEvent<> CooldownStarted, CooldownFinished;

  void OnCreate() override;

 private:
  // Message and event are both template arguments, so a pair needs no body of its own; On fits
  // only events without arguments.
  template <class Message, engine::BoundEvent<> FeverListener::* Event>
  void On(toolkit::IEventPublisher*, const Message&) {
    (this->*Event).Invoke();
  }
  void OnThermometer(toolkit::IEventPublisher*,
                     const inn::FeverMessages::FeverThermometerProgressUpdated& message) {
    ThermometerUpdated.Invoke(message.NormalizedProgress());
  }
};

}  // namespace sim
