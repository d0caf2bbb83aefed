#pragma once

#include <memory>

#include "engine/core/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "inn/messages/FeverMessages.h"
#include "toolkit/records/Timer.h"

namespace screens {

// The home screen's thermometer: how near the next fever is, and the way to have one now.
class FeverView final : public engine::Component, public toolkit::IEventPublisher {
 public:
  void OnFeverClicked();

  void OnCreate() override;

 private:
  ENGINE_DESCRIBED(FeverView);
  void OnThermometer(toolkit::IEventPublisher*,
                     const inn::FeverMessages::FeverThermometerProgressUpdated& message);
  void OnFeverStarted(toolkit::IEventPublisher*, const inn::FeverMessages::FeverStarted&);
  void OnFeverFinished(toolkit::IEventPublisher*, const inn::FeverMessages::FeverFinished&);
  void OnCooldownStarted(toolkit::IEventPublisher*, const inn::FeverMessages::CooldownStarted&);
  // Counts down on the button.
  void Follow(const char* timer);
  void OnTimerUpdated(toolkit::Timer::UpdateArgs args);

  engine::Ref<engine::Button> _button;
  engine::Ref<engine::Picture> _fill;
  engine::Ref<engine::Label> _text;
};

}  // namespace screens
