#pragma once

#include "engine/core/BoundEvent.h"
#include "engine/core/Component.h"
#include "toolkit/badges/INotifier.h"

namespace toolkit {

// Shows a badge while its source wants attention.
class ViewNotificationIndicator : public engine::Component, public INotifiable {
 public:
  void OnNotificationChanged(bool show) override;

  void OnCreate() override;

  engine::BoundEvent<> notificationChanged, notificationTurnedOn, notificationTurnedOff;

 private:
  ENGINE_DESCRIBED(ViewNotificationIndicator);
  engine::Ref<engine::SceneObject> notifierObject;  // carries the source; the own object if unset
  engine::Ref<engine::SceneObject> notification;    // the badge
  engine::Ref<INotifier> _source;
};

}  // namespace toolkit
