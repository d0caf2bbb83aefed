#pragma once

#include <functional>
#include <list>
#include <optional>
#include <vector>

#include "engine/core/Math.h"
#include "engine/core/Ref.h"

namespace inn {

// The interface's layer of flying coins.
class IMoneyParticles {
 public:
  virtual ~IMoneyParticles() = default;
  // False while the layer is hidden: what flies then never arrives.
  virtual bool CanFly() const = 0;
  // Flies a particle to the counter of that index: coins 0, gems 1, reputation 2, tickets 3.
  // Without a sprite, by the same index, it keeps the last picture.
  virtual void Fly(engine::Vec3 origin, std::optional<int> sprite, int counter,
                   std::function<void()> arrived) = 0;
};

// Credits that travel to their counters as particles. Each runs exactly once: when its particle
// arrives, or at once when none can fly or the game may end.
class MoneyInFlight : public engine::Tracked {
 public:
  using Credit = std::function<void()>;

  // One particle for each credit, 0.1 s apart.
  void Send(engine::Vec3 origin, std::optional<int> sprite, int counter,
            std::vector<Credit> credits);
  // Credits everything that is under way.
  void Settle();
  // Once a frame: starts what is due, and settles what lost its layer.
  void Update();
  bool IsEmpty() const { return _flights.empty(); }

 private:
  struct Flight {
    uint64_t id = 0;
    engine::Ref<IMoneyParticles> layer;
    engine::Vec3 origin;
    std::optional<int> sprite;
    int counter = 0;
    std::vector<Credit> credits;
    size_t started = 0;
    size_t arrived = 0;
    double nextStart = 0;
  };
  void StartNext(Flight& flight);
  static void SettleFirst(std::list<Flight>& flights);
  void Arrive(uint64_t id);

  std::list<Flight> _flights;
  uint64_t _lastId = 0;
};

}  // namespace inn
