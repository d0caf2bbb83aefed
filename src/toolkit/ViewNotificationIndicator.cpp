/*
 * Mirrors the state of an INotifier in a marker object and in events. The notifier is looked up
 * once, on creation, and stays subscribed to until this component is destroyed.
 */
#include "toolkit/ViewNotificationIndicator.h"

namespace toolkit {

void ViewNotificationIndicator::OnCreate() {
  // Without an authored object, the notifier is expected on this one.
  if (!notifierObject) notifierObject = Owner();
  _source = notifierObject->Get<INotifier>();
  if (!_source) return;
  _source->Subscribe(this, &ViewNotificationIndicator::OnNotificationChanged);
  // Applied once by hand, so that the marker is right before the first change. The events are
  // raised for it too.
  OnNotificationChanged(_source->ShouldNotify());
}

void ViewNotificationIndicator::OnDestroy() {
  if (_source) _source->Unsubscribe(this, &ViewNotificationIndicator::OnNotificationChanged);
}

void ViewNotificationIndicator::OnNotificationChanged(bool show) {
  if (notification) notification->SetActive(show);
  (show ? notificationTurnedOn : notificationTurnedOff).Invoke();
  notificationChanged.Invoke();
}

ENGINE_TYPE(ViewNotificationIndicator) {
  type.Base<engine::Component>();
  type.Field("notifierObject", &ViewNotificationIndicator::notifierObject);
  type.Field("notification", &ViewNotificationIndicator::notification);
  type.Field("notificationChanged", &ViewNotificationIndicator::notificationChanged);
  type.Field("notificationTurnedOn", &ViewNotificationIndicator::notificationTurnedOn);
  type.Field("notificationTurnedOff", &ViewNotificationIndicator::notificationTurnedOff);
  type.Method("OnNotificationChanged", &ViewNotificationIndicator::OnNotificationChanged);
}

}  // namespace toolkit
