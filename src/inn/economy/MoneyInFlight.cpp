#include "inn/economy/MoneyInFlight.h"

#include <algorithm>

#include "engine/core/GameRun.h"

namespace inn {

namespace {
constexpr double kSecondsBetweenParticles = 0.1;
}

void MoneyInFlight::Send(engine::Vec3 origin, std::optional<int> sprite, int counter,
                         std::vector<Credit> credits) {
  auto* layer = engine::FindFirst<IMoneyParticles>();
  if (!layer || !layer->CanFly()) {
    for (const Credit& credit : credits) credit();
    return;
  }
  _flights.push_back({++_lastId, layer, origin, sprite, counter, std::move(credits)});
  StartNext(_flights.back());
}

void MoneyInFlight::StartNext(Flight& flight) {
  ++flight.started;
  flight.nextStart = engine::Time::Now() + kSecondsBetweenParticles;
  flight.layer->Fly(flight.origin, flight.sprite, flight.counter,
                    [money = engine::Ref<MoneyInFlight>(this), id = flight.id] {
                      if (money) money->Arrive(id);
                    });
}

void MoneyInFlight::Arrive(uint64_t id) {
  auto flight = std::ranges::find(_flights, id, &Flight::id);
  if (flight == _flights.end()) return;  // settled meanwhile
  Credit credit = std::move(flight->credits[flight->arrived++]);
  if (flight->arrived == flight->credits.size()) _flights.erase(flight);
  credit();
}

void MoneyInFlight::Settle() {
  // A credit may raise the inn's level, whose reward comes on top.
  while (!_flights.empty()) SettleFirst(_flights);
}

void MoneyInFlight::SettleFirst(std::list<Flight>& flights) {
  Flight flight = std::move(flights.front());
  flights.pop_front();
  for (size_t i = flight.arrived; i < flight.credits.size(); ++i) flight.credits[i]();
}

void MoneyInFlight::Update() {
  std::list<Flight> lost;
  for (auto flight = _flights.begin(); flight != _flights.end();) {
    auto next = std::next(flight);
    if (!flight->layer || !flight->layer->CanFly()) {
      lost.splice(lost.end(), _flights, flight);
    } else if (flight->started < flight->credits.size() &&
               engine::Time::Now() >= flight->nextStart) {
      StartNext(*flight);
    }
    flight = next;
  }
  while (!lost.empty()) SettleFirst(lost);
}

}  // namespace inn
