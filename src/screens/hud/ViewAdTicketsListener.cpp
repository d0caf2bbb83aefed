#include "screens/hud/ViewAdTicketsListener.h"

#include "inn/economy/EconomyManager.h"

namespace screens {

using engine::RectTransform;
using inn::EconomyManager;

ENGINE_TYPE(ViewAdTicketsListener) {
  type.Base<engine::Component>();
  type.Field("_targetTransform", &ViewAdTicketsListener::_targetTransform);
  type.Field("_hiddenPositionY", &ViewAdTicketsListener::_hiddenPositionY);
  type.Field("_visibleTargetPosition", &ViewAdTicketsListener::_visibleTargetPosition);
  type.Field("_duration", &ViewAdTicketsListener::_duration);
  type.Field("_inEase", &ViewAdTicketsListener::_inEase);
  type.Field("_outEase", &ViewAdTicketsListener::_outEase);
}

namespace {
constexpr double kSecondsShown = 1.5;
}

void ViewAdTicketsListener::OnStart() {
  EconomyManager::Instance()->AdTicketChanged.Add(this, &ViewAdTicketsListener::OnAdTicketChanged);
  toolkit::EventBus::Instance().SubscribeListener(this, &ViewAdTicketsListener::OnRewardTriggered);
  _targetTransform->SetAnchoredPosition({_targetTransform->AnchoredPosition().x, _hiddenPositionY});
}

void ViewAdTicketsListener::OnDestroy() {
  toolkit::EventBus::Instance().UnsubscribeListener(this,
                                                    &ViewAdTicketsListener::OnRewardTriggered);
  if (EconomyManager::IsInstanceAvailable()) {
    EconomyManager::Instance()->AdTicketChanged.Remove(this,
                                                       &ViewAdTicketsListener::OnAdTicketChanged);
  }
}

void ViewAdTicketsListener::OnRewardTriggered(toolkit::IEventPublisher*,
                                              const inn::AdTicketRewardTriggered&) {
  StopAllRoutines();
  SlideTo(_visibleTargetPosition->AnchoredPosition().y, _inEase);
}

void ViewAdTicketsListener::OnAdTicketChanged(double) {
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
