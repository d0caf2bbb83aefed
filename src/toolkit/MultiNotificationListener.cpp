/*
 * Joins several notifiers into one that wants to notify as soon as one of them does. `OnStart`
 * collects and subscribes to them, and `OnDestroy` takes the subscriptions back. Objects without a
 * notifier are left out.
 */
#include "toolkit/MultiNotificationListener.h"

#include <algorithm>

namespace toolkit {

bool MultiNotificationListener::ShouldNotify() const {
  return std::ranges::any_of(_notifiersComponents, [](const engine::Ref<INotifier>& source) {
    // A source may be gone by now and then has no say.
    return source && source->ShouldNotify();
  });
}

void MultiNotificationListener::OnStart() {
  for (engine::SceneObject* object : _notifiers) {
    auto* source = object ? object->Get<INotifier>() : nullptr;
    if (!source) continue;
    _notifiersComponents.push_back(source);
    source->Subscribe(this, &MultiNotificationListener::OnSourceChanged);
  }
  // Told once after all are collected, so listeners needn't wait for a first change.
  Tell();
}

void MultiNotificationListener::OnDestroy() {
  for (INotifier* source : _notifiersComponents) {
    if (source) source->Unsubscribe(this, &MultiNotificationListener::OnSourceChanged);
  }
}

void MultiNotificationListener::Tell() {
  if (!NotificationStateChanged.IsEmpty()) NotificationStateChanged.Invoke(ShouldNotify());
}

ENGINE_TYPE(MultiNotificationListener) {
  type.Base<engine::Component>();
  type.Field("_notifiers", &MultiNotificationListener::_notifiers);
}

}  // namespace toolkit
