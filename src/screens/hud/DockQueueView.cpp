/*
 * Shows how many guests queue beyond the first kSeenGuests. _previousCount remembers the last
 * result, so the container tweens in or out only when the number crosses zero, while the text
 * follows each change above it.
 */
#include "screens/hud/DockQueueView.h"

#include "engine/platform/TextForm.h"
#include "sim/queues/ClientSpawnController.h"

namespace screens {

ENGINE_TYPE(DockQueueView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_countContainer, _txtCount, _fullIndicator);
}

namespace {
constexpr int kSeenGuests = 3;
}

void DockQueueView::OnStart() {
  // Begins reversed, to match a _previousCount of 0.
  _countContainer->TweenImmediatelyReversed();
  toolkit::EventBus::Instance().SubscribeListener(this, &DockQueueView::OnDockQueueChanged);
}

void DockQueueView::OnDockQueueChanged(toolkit::IEventPublisher*,
                                       const inn::DockQueueChanged& message) {
  if (!message.SpawnController) return;
  // A queue of 5 gives 2, and one of 1 gives -2, which is treated like 0.
  int waiting = message.SpawnController->DockQueueSize() - kSeenGuests;
  if (waiting > 0) {
    _txtCount->SetText(engine::ToText(waiting));
    if (_previousCount <= 0) _countContainer->TweenAll();
  } else if (_previousCount > 0) {
    _countContainer->TweenAllReverse();
  }
  _previousCount = waiting;
  if (_fullIndicator) _fullIndicator->SetActive(!message.SpawnController->HasAvailableHousing());
}

}  // namespace screens
