/*
 * Slides the tickets in on a reward event, and out again once their number has stopped changing
 * for a while. Both handlers stop the pending routine first, so the latest event decides. The
 * slides change the height and keep the x position.
 */
#include "screens/hud/ViewAdTicketsListener.h"

#include "inn/economy/EconomyManager.h"

namespace screens {

using engine::RectTransform;
using inn::EconomyManager;

ENGINE_TYPE(ViewAdTicketsListener) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_targetTransform, _hiddenPositionY, _visibleTargetPosition, _duration, _inEase,
                _outEase);
}

namespace {
constexpr double kSecondsShown = 1.5;
}

void ViewAdTicketsListener::OnStart() {
  EconomyManager::Instance()->AdTicketChanged.Add(this, &ViewAdTicketsListener::OnAdTicketChanged);
  toolkit::EventBus::Instance().SubscribeListener(this, &ViewAdTicketsListener::OnRewardTriggered);
}

// Nothing slid them out while the home screen was away.
void ViewAdTicketsListener::OnEnable() {
  // A slide still running would move them away from the hidden position set next.
  _slide.Kill();
  _targetTransform->SetAnchoredPosition({_targetTransform->AnchoredPosition().x, _hiddenPositionY});
}

void ViewAdTicketsListener::OnRewardTriggered(toolkit::IEventPublisher*,
                                              const inn::AdTicketRewardTriggered&) {
  // A hide pending from an earlier payout would otherwise send them out just as they come in.
  StopAllRoutines();
  SlideTo(_visibleTargetPosition->AnchoredPosition().y, _inEase);
}

void ViewAdTicketsListener::OnAdTicketChanged(double) {
  // Each change starts the wait over: with changes at 0 and 1 second, the tickets leave at 2.5.
  StopAllRoutines();
  StartRoutine(Hide());
}

engine::Routine ViewAdTicketsListener::Hide() {
  co_await engine::Seconds(kSecondsShown);
  SlideTo(_hiddenPositionY, _outEase);
}

void ViewAdTicketsListener::SlideTo(float height, engine::Ease ease) {
  _slide.Kill();
  _slide = engine::Tween::MoveAnchored(_targetTransform,
                                       {_targetTransform->AnchoredPosition().x, height}, _duration)
               .SetEase(ease);
}

}  // namespace screens
