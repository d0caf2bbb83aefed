#pragma once

#include <functional>

#include "engine/core/Event.h"
#include "toolkit/core/EventBus.h"

namespace inn {

struct FeverMessages {
  struct FeverListeningStarted : toolkit::IEvent {};
  struct FeverThermometerProgressUpdated : toolkit::IEvent {
    int Target = 0;
    int CurrentProgress = 0;
    float NormalizedProgress() const {
      return static_cast<float>(CurrentProgress) / static_cast<float>(Target);
    }
  };
  struct FeverListeningFinished : toolkit::IEvent {};
  struct FeverStarted : toolkit::IEvent {};
  struct FeverFinished : toolkit::IEvent {};
  struct CooldownStarted : toolkit::IEvent {};
  struct CooldownFinished : toolkit::IEvent {};
  // The player paid for a fever now; both are 0 for an advertisement.
  struct FeverRushed : toolkit::IEvent {
    double Gems = 0;
    double Tickets = 0;
  };
  // Asks for the price of that. The answer comes before the publishing returns.
  struct FeverRushCostRequested : toolkit::IEvent {
    explicit FeverRushCostRequested(std::function<void(double)> callback = {}) {
      if (callback) ResponseGenerated.Add(nullptr, std::move(callback));
    }
    engine::Event<double> ResponseGenerated;
    void GenerateResponse(double cost) const { ResponseGenerated.Invoke(cost); }
  };
};

}  // namespace inn
