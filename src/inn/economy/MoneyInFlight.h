#pragma once

#include <functional>
#include <list>
#include <vector>

#include "engine/core/Math.h"

namespace inn {

// Credits that travel to their counters as particles. Each runs exactly once: when its particle
// arrives, or at once when none can fly or the game may end.
class MoneyInFlight {
 public:
  using Credit = std::function<void()>;

  // The interface's particles, in the order of the currencies: coins, gems, reputation, tickets.
  // Sends one particle for each credit, 0.1 s apart. `hasSprite` false keeps the last picture.
  void Send(engine::Vec3 origin, int currency, bool hasSprite, std::vector<Credit> credits);
  // Credits everything under way.
  void Settle();
  // Once a frame: settles when the particles were hidden or are gone.
  void Watch();
  bool IsEmpty() const { return _flights.empty(); }

 private:
  struct Flight {
    uint64_t id;
    std::vector<Credit> credits;
    size_t next = 0;
  };
  void Arrive(uint64_t id);

  std::list<Flight> _flights;
  uint64_t _lastId = 0;
};

}  // namespace inn
