#pragma once

#include <functional>
#include <list>
#include <optional>
#include <vector>

#include "engine/core/Math.h"
#include "engine/core/Ref.h"
#include "inn/economy/CurrencyType.h"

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

// Money that travels to its counter as particles. Each share is credited exactly once: when its
// particle arrives, at once when none can fly or the game may end, or at the next start, since the
// save knows what is under way.
class MoneyInFlight : public engine::Tracked {
 public:
  using Credit = std::function<void(double share)>;

  // One particle for each share, 0.1 s apart.
  void Send(engine::Vec3 origin, std::optional<int> sprite, int counter, CurrencyType currency,
            std::vector<double> shares, Credit credit);
  // What `pay` sends is under way as any other, but takes off only at `Release`: for money that is
  // earned before an advertisement and shown after it.
  void Hold(const std::function<void()>& pay);
  void Release();
  // Credits everything that is under way.
  void Settle();
  // Credits nothing of it: the save that paid it is gone.
  void Forget() { _flights.clear(); }
  // What the save holds as under way, and no more from then on.
  static double TakeLeftOver(CurrencyType currency);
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
    CurrencyType currency = CurrencyType::None;
    std::vector<double> shares;
    Credit credit;
    size_t started = 0;
    size_t arrived = 0;
    double nextStart = 0;
    bool isHeld = false;
  };
  void StartNext(Flight& flight);
  static void CreditNext(Flight& flight);
  static void SettleFirst(std::list<Flight>& flights);
  void Arrive(uint64_t id);

  std::list<Flight> _flights;
  uint64_t _lastId = 0;
  bool _isHolding = false;
};

}  // namespace inn
