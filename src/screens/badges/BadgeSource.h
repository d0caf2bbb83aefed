#pragma once

#include "engine/core/Component.h"
#include "toolkit/badges/INotifier.h"

namespace screens {

// Base of what decides whether a badge of the home screen shows.
class BadgeSource : public engine::Component, public toolkit::INotifier {
 public:
  bool ShouldNotify() const override { return _shouldNotify; }

 protected:
  // Tells of every decision, also when it is the last one again.
  void Raise(bool shouldNotify) {
    _shouldNotify = shouldNotify;
    NotificationStateChanged.Invoke(shouldNotify);
  }

 private:
  bool _shouldNotify = false;
};

}  // namespace screens
