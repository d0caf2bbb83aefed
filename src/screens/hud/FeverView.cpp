/*
 * Drives one fill and one label from the thermometer, the fever timer and the cooldown timer.
 * Messages on the bus decide the source: the start of a fever locks the button, follows its timer,
 * changes the music and announces the speed, its end frees the button and picks other music, and a
 * cooldown just follows its own timer. Both timers report to OnTimerUpdated.
 */
#include "screens/hud/FeverView.h"

#include <cmath>

#include "engine/platform/TextForm.h"
#include "framework/texts/Localization.h"
#include "inn/economy/GameSound.h"
#include "inn/messages/ViewMessages.h"
#include "screens/PopUps.h"
#include "sim/fever/FeverController.h"
#include "toolkit/audio/LayeredMusicPlayer.h"
#include "toolkit/core/Extensions.h"
#include "toolkit/records/TimersController.h"

namespace screens {

using inn::FeverMessages;
using sim::FeverController;
using toolkit::EventBus;
using toolkit::LayeredMusicPlayer;

ENGINE_TYPE(FeverView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_button, _fill, _text);
  ENGINE_METHODS(OnFeverClicked);
}

void FeverView::OnCreate() {
  EventBus& bus = EventBus::Instance();
  bus.SubscribeListener(this, &FeverView::OnThermometer);
  bus.SubscribeListener(this, &FeverView::OnFeverStarted);
  bus.SubscribeListener(this, &FeverView::OnFeverFinished);
  bus.SubscribeListener(this, &FeverView::OnCooldownStarted);
}

void FeverView::OnFeverClicked() {
  PopUps::Push("RushFeverScreen");
}

void FeverView::OnThermometer(toolkit::IEventPublisher*,
                              const FeverMessages::FeverThermometerProgressUpdated& message) {
  // Progress can pass the target: 12 of 10 fills the bar and no more, while the text still reads
  // 12/10.
  _fill->fillAmount = std::min(message.NormalizedProgress(), 1.0f);
  _text->SetText(engine::Format("{}/{}", message.CurrentProgress, message.Target));
}

void FeverView::OnFeverStarted(toolkit::IEventPublisher*, const FeverMessages::FeverStarted&) {
  // Stays off until FeverFinished; the cooldown does not lock it.
  _button->SetInteractable(false);
  Follow(FeverController::FeverTimer);
  inn::PlaySfx("Fever_JGL");
  LayeredMusicPlayer::Instance()->PlayVariant("Full");
  double speed = engine::FindFirst<FeverController>()->Context().FeverTimeScale();
  EventBus::Instance().PublishEvent(
      this, inn::CentralMessageRequested{
                .Message = framework::Localization::GetFormat("FEVER_BEGINS", speed)});
}

// The music changes only if a player is available, but the button is freed either way.
void FeverView::OnFeverFinished(toolkit::IEventPublisher*, const FeverMessages::FeverFinished&) {
  _button->SetInteractable(true);
  if (LayeredMusicPlayer::IsInstanceAvailable())
    LayeredMusicPlayer::Instance()->PlayRandomVariant();
}

void FeverView::OnCooldownStarted(toolkit::IEventPublisher*,
                                  const FeverMessages::CooldownStarted&) {
  Follow(FeverController::CooldownTimer);
}

void FeverView::Follow(const char* timer) {
  auto followed = toolkit::TimersController::Instance()->GetTimer(timer);
  // If no timer has this name, the fill and text keep what they last showed.
  if (followed) followed->Updated.Add(this, &FeverView::OnTimerUpdated);
}

void FeverView::OnTimerUpdated(toolkit::Timer::UpdateArgs args) {
  // The share that is left, so the bar runs down: 15 of 60 seconds fill a quarter.
  double left = args.Remaining() / args.durationInSeconds;
  _fill->fillAmount = std::clamp(static_cast<float>(left), 0.0f, 1.0f);
  // Rounded up, so that 0.4 seconds still count as one and zero shows only when the time is over.
  auto span = engine::TimeSpan::FromSeconds(std::ceil(args.Remaining()));
  _text->SetText(toolkit::Extensions::DisplayTime(span, "", "", "", ""));
}

}  // namespace screens
