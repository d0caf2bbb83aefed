#pragma once

#include <vector>

#include "house_activities/fishing/FishingRod.h"
#include "sim/queues/QueueTurn.h"

// A guest's turn at a seat of the pond.
namespace inn {
class FurnitureData;
}
namespace sim {
class LocationQueue;
}

namespace house_activities {

class FishingTurnStarted : public sim::QueueTurnStartedAction {
 public:
  void OnTurnStarted(sim::NavigationControllerBase* navigator) override;

 private:
  ENGINE_DESCRIBED(FishingTurnStarted);
  engine::Ref<FishingRodInstance> _rodInstance;
};

class FishingTurnValidator : public sim::QueueTurnValidator {
 public:
  bool ValidateTurnCompleted(sim::NavigationControllerBase*) override {
    return _fishingInstance->FishingFinished();
  }
  void ResetValidator() override {}

 private:
  ENGINE_DESCRIBED(FishingTurnValidator);
  engine::Ref<FishingRodInstance> _fishingInstance;
};

class FishingTurnCompleted : public sim::QueueTurnCompletedAction {
 public:
  void OnTurnCompleted(sim::NavigationControllerBase* navigator) override;
};

// Seats the guest again who fished when the game was closed.
class FishingSeatLoader : public engine::Component {
 public:
  void OnStart() override { StartRoutine(Load()); }

 private:
  ENGINE_DESCRIBED(FishingSeatLoader);
  engine::Routine Load();

  int _slotIndex = 0;
  engine::Ref<sim::LocationQueue> _queue;
};

// Lets each guest pay on its arrival, one after the other.
class FishingPondArrival : public engine::Component {
 public:
  void OnGuestArrived(engine::Ref<engine::Component> navigator);

 private:
  ENGINE_DESCRIBED(FishingPondArrival);
  engine::Routine Pay();

  std::vector<engine::Ref<sim::NormalGuestHolder>> _guests;
  engine::RoutineHandle _paymentQueue;
};

// Opens a seat more with each level of the bench.
class FishingQueuesController : public engine::Component {
 public:
  void OnLevelUpdated(int level);

 private:
  ENGINE_DESCRIBED(FishingQueuesController);
  engine::Ref<inn::FurnitureData> _bench;
  std::vector<engine::Ref<sim::LocationQueue>> _queuesByLevel;
};

}  // namespace house_activities
