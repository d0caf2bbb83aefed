#pragma once

#include <functional>

#include "inn/economy/AdType.h"

namespace screens {

// A button that plays an ad, or takes one of the player's ad tickets in its place.
class IAdButton {
 public:
  struct Calls {
    std::function<void()> confirmationTriggered, confirmationClosed, preAdStarted;
    std::function<void(bool completed)> adCompleted;
  };

  virtual ~IAdButton() = default;
  virtual void Initialize(Calls calls, inn::AdType type, inn::AdCategory category) = 0;
  virtual void SetInteractable(bool interactable) = 0;
};

}  // namespace screens
