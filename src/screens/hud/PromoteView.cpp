/*
 * Publishes a tap as a promotion event, or shows a message instead when the spawner has no housing
 * left. Dock queue events supply that spawner and switch the indicator. Status and completion
 * events move the ring.
 */
#include "screens/hud/PromoteView.h"

#include "sim/queues/ClientSpawnController.h"

namespace screens {

ENGINE_TYPE(PromoteView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_promoteProgress, _queueFullIndicator, _queueFullMessage);
  ENGINE_METHODS(OnPromoteClicked);
}

void PromoteView::OnCreate() {
  _promoteProgress->fillAmount = 0;
  // Brings the message to its hidden state without an animation.
  _queueFullMessage->TweenImmediatelyReversed();
  toolkit::EventBus& bus = toolkit::EventBus::Instance();
  bus.SubscribeListener(this, &PromoteView::OnStatusUpdated);
  bus.SubscribeListener(this, &PromoteView::OnCompleted);
  bus.SubscribeListener(this, &PromoteView::OnDockQueueChanged);
}

void PromoteView::OnDisable() {
  // The message ended with its routine.
  if (_queueFullMessage) _queueFullMessage->TweenAllReverse();
}

void PromoteView::OnPromoteClicked() {
  // Before a queue event has brought a spawner, taps go through unchecked.
  if (_spawnController && !_spawnController->HasAvailableHousing()) {
    TellFull();
    return;
  }
  toolkit::EventBus::Instance().PublishEvent(this, inn::PromoteEvents::PromoteClicked{});
}

void PromoteView::TellFull() {
  // Taps during a running message are dropped, so they neither restart nor stack it.
  if (!_fullQueueMessageCoroutine.IsRunning()) {
    _fullQueueMessageCoroutine = StartRoutine(ShowFullMessage());
  }
}

engine::Routine PromoteView::ShowFullMessage() {
  _queueFullMessage->TweenAll();
  co_await engine::Seconds(2);
  _queueFullMessage->TweenAllReverse();
  // Keeps the routine running a little longer, so that a new message can't start while this one is
  // still going out.
  co_await engine::Seconds(0.3);
}

void PromoteView::OnDockQueueChanged(toolkit::IEventPublisher*,
                                     const inn::DockQueueChanged& message) {
  // A null is stored too, and lets taps through again.
  _spawnController = message.SpawnController;
  if (!_spawnController) return;
  bool isFull = !_spawnController->HasAvailableHousing();
  _queueFullIndicator->SetActive(isFull);
  // While the view is inactive only the indicator is updated, and no routine is started.
  if (isFull && IsActiveAndEnabled()) TellFull();
}

void PromoteView::OnStatusUpdated(toolkit::IEventPublisher*,
                                  const inn::PromoteEvents::PromoteStatusUpdated& message) {
  SetFill(message.Status.Current / message.Status.Target);
}

void PromoteView::OnCompleted(toolkit::IEventPublisher*,
                              const inn::PromoteEvents::PromoteCompleted&) {
  SetFill(0);
}

void PromoteView::SetFill(float amount) {
  // Two tweens mustn't write the fill at once when updates come faster than the tenth of a second
  // they take.
  _fill.Kill();
  _fill = engine::Tween::Fill(_promoteProgress, amount, 0.1f).SetEase(engine::Ease::InOutSine);
}

}  // namespace screens
