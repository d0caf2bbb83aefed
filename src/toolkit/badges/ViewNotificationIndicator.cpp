/*
 * Finds a notifier on a scene object, mirrors its answer in the active state of the badge and
 * fires the matching events.
 */
#include "toolkit/badges/ViewNotificationIndicator.h"

namespace toolkit {

void ViewNotificationIndicator::OnCreate() {
  if (!notifierObject) notifierObject = Owner();
  _source = notifierObject->Get<INotifier>();
  if (!_source) return;
  _source->Subscribe(this, &ViewNotificationIndicator::OnNotificationChanged);
  // Not every source tells new listeners, so the first state is set here; with one that does, this
  // handler runs twice.
  OnNotificationChanged(_source->ShouldNotify());
}

void ViewNotificationIndicator::OnNotificationChanged(bool show) {
  if (notification) notification->SetActive(show);
  (show ? notificationTurnedOn : notificationTurnedOff).Invoke();
  notificationChanged.Invoke();
}

ENGINE_TYPE(ViewNotificationIndicator) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(notifierObject, notification, notificationChanged, notificationTurnedOn,
                notificationTurnedOff);
  ENGINE_METHODS(OnNotificationChanged);
}

}  // namespace toolkit
