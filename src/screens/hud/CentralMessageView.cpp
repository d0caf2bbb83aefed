/*
 * Shows a requested message for a time and then hides its container. Each request stops the
 * running routine before it starts Show, so the timer of the earlier message cannot hide the later
 * one.
 */
#include "screens/hud/CentralMessageView.h"

namespace screens {

ENGINE_TYPE(CentralMessageView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_txtMessage, _container, duration);
}

void CentralMessageView::OnStart() {
  toolkit::EventBus::Instance().SubscribeListener(this, &CentralMessageView::OnMessageRequested);
}

// The notice would stand when the home screen comes back: nothing counts its time meanwhile.
void CentralMessageView::OnDisable() {
  if (_container) _container->SetActive(false);
}

void CentralMessageView::OnMessageRequested(toolkit::IEventPublisher*,
                                            const inn::CentralMessageRequested& message) {
  StopAllRoutines();
  // A request with 0 seconds or fewer falls back to duration, 2 unless set otherwise.
  StartRoutine(Show(message.Message, message.Seconds > 0 ? message.Seconds : duration));
}

engine::Routine CentralMessageView::Show(std::string message, float seconds) {
  _txtMessage->SetText(message);
  _container->SetActive(true);
  co_await engine::RealSeconds(static_cast<double>(seconds));
  _container->SetActive(false);
}

}  // namespace screens
