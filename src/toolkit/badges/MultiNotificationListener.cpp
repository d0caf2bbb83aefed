/*
 * Collects the notifiers of several scene objects at start and passes on their joint answer,
 * asking the sources afresh on each change instead of keeping a count.
 */
#include "toolkit/badges/MultiNotificationListener.h"

#include <algorithm>

namespace toolkit {

bool MultiNotificationListener::ShouldNotify() const {
  return std::ranges::any_of(_notifiersComponents, [](const engine::Ref<INotifier>& source) {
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
  // Listeners that subscribed before this point were answered from an empty list, so they hear the
  // result again.
  Tell();
}

void MultiNotificationListener::Tell() {
  if (!NotificationStateChanged.IsEmpty()) NotificationStateChanged.Invoke(ShouldNotify());
}

ENGINE_TYPE(MultiNotificationListener) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_notifiers);
}

}  // namespace toolkit
