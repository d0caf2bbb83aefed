#pragma once

#include "engine/core/Event.h"

namespace toolkit {

// Something that may want the player's attention, for a badge to show. Implement it on a component
// and invoke the event whenever the answer changes.
class INotifier {
 public:
  virtual ~INotifier() = default;
  virtual bool ShouldNotify() const = 0;

  template <class Owner, class Base>
  void Subscribe(Owner owner, void (Base::*method)(bool)) {
    NotificationStateChanged.Add(owner, method);
    if (TellsNewListeners()) (static_cast<Base*>(owner)->*method)(ShouldNotify());
  }

  engine::Event<bool> NotificationStateChanged;

 protected:
  virtual bool TellsNewListeners() const { return false; }
};

class INotifiable {
 public:
  virtual ~INotifiable() = default;
  virtual void OnNotificationChanged(bool show) = 0;
};

}  // namespace toolkit
