#pragma once

#include "engine/core/Event.h"

namespace inn {

// A mini-game as its zone sees it.
class IMiniGame {
 public:
  virtual ~IMiniGame() = default;
  virtual engine::Event<>& AvailabilityChanged() = 0;
  virtual bool IsReady() = 0;
  virtual bool ShouldShowNotification() const = 0;
  virtual void OnRequested() = 0;
  virtual void OnZoneSelected() = 0;
};

}  // namespace inn
