#pragma once

#include <functional>

#include "inn/economy/AdType.h"

namespace inn {

// A button that plays an ad, or takes one of the player's ad tickets in its place.
class IAdButton {
 public:
  struct Calls {
    std::function<void()> confirmationTriggered, confirmationClosed, preAdStarted;
    std::function<void(bool completed)> adCompleted;
    // Called in its place if a ticket was spent. Without it a ticket counts as an ad that was seen.
    std::function<void()> ticketSpent;
  };

  virtual ~IAdButton() = default;
  virtual void Initialize(Calls calls, AdType type, AdCategory category) = 0;
  virtual void SetInteractable(bool interactable) = 0;
};

}  // namespace inn
