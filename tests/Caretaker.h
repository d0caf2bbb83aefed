#pragma once

#include <functional>
#include <queue>
#include <random>
#include <string>

#include "engine/core/Object.h"
#include "toolkit/core/EventBus.h"

namespace inn {
struct ServiceRequestCreated;
}
namespace sim {
class ReceptionTurnValidator;
}

// Runs the inn as a player would, with a player's reaction times: invites guests, checks them in,
// takes their orders and picks up what they leave. The same seed does the same.
class Caretaker : public engine::Tracked {
 public:
  explicit Caretaker(uint32_t seed);
  ~Caretaker() override;

  // Call it once a frame. A caretaker who is away sees nothing but remembers what is to be done.
  void Work();
  bool isAway = false;
  // Invites as long as fewer guests than that are on their way to a room.
  int wantedQueue = 3;
  // A calm player has one finger and takes this long from one touch to the next.
  double secondsBetweenTouches = 0;

  int checkedIn = 0;
  int ordersTaken = 0;

 private:
  struct Task {
    double due;
    uint64_t number;
    std::function<bool()> action;  // tells whether it touched something
    bool operator>(const Task& other) const {
      return std::tie(due, number) > std::tie(other.due, other.number);
    }
  };
  void Later(double seconds, std::function<bool()> action);
  double Reaction() { return std::uniform_real_distribution<double>(0.3, 1.5)(_random); }

  bool Invite();
  bool CheckIn();
  bool LandFish();
  void OnOrder(toolkit::IEventPublisher*, const inn::ServiceRequestCreated& message);
  void OnDropped(const std::string& type);
  bool Collect(const std::string& type);

  std::mt19937 _random;
  std::priority_queue<Task, std::vector<Task>, std::greater<>> _tasks;
  uint64_t _taskCount = 0;
  double _readyAt = 0;
  engine::Ref<sim::ReceptionTurnValidator> _reception;
  engine::Ref<engine::SceneObject> _balloon;
};
