/*
 * Keeps two accounts of money under way: the list of flights, and a sum for each stored currency
 * in the save. Send raises the sum before anything flies, and CreditNext lowers it as each share
 * is paid, whether by Arrive or by a settlement. TakeLeftOver hands out what an earlier run left
 * there.
 */
#include "inn/economy/MoneyInFlight.h"

#include <algorithm>

#include "engine/core/GameRun.h"
#include "engine/platform/Rounding.h"
#include "framework/save/SaveManager.h"

namespace inn {

namespace {

constexpr double kSecondsBetweenParticles = 0.1;

// None for the reputation, which isn't stored.
framework::VariableBase* StoredFlight(CurrencyType currency) {
  return framework::SaveManager::GetPersistentVariableBase("Economy",
                                                           engine::EnumName(currency) + "InFlight");
}

// As the balance will count it.
void Note(CurrencyType currency, double share) {
  framework::VariableBase* stored = StoredFlight(currency);
  if (stored) stored->SetValue(stored->GetValue<double>() + engine::RoundHalfEven(share));
}

}  // namespace

double MoneyInFlight::TakeLeftOver(CurrencyType currency) {
  framework::VariableBase* stored = StoredFlight(currency);
  double amount = stored ? stored->GetValue<double>() : 0;
  if (amount != 0) stored->SetValue(0.0);
  return std::max(amount, 0.0);
}

void MoneyInFlight::Send(engine::Vec3 origin, std::optional<int> sprite, int counter,
                         CurrencyType currency, std::vector<double> shares, Credit credit) {
  auto* layer = engine::FindFirst<IMoneyParticles>();
  // Paid on the spot, so nothing needs to be noted in the save.
  if (!layer || !layer->CanFly()) {
    for (double share : shares) credit(share);
    return;
  }
  for (double share : shares) Note(currency, share);
  _flights.push_back(
      {++_lastId, layer, origin, sprite, counter, currency, std::move(shares), std::move(credit)});
  _flights.back().isHeld = _isHolding;
  if (!_isHolding) StartNext(_flights.back());
}

void MoneyInFlight::Hold(const std::function<void()>& pay) {
  _isHolding = true;
  pay();
  _isHolding = false;
}

void MoneyInFlight::Release() {
  // Held flights have a nextStart of 0, so the next Update launches them.
  for (Flight& flight : _flights) flight.isHeld = false;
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
  // A copy is credited, since the credit function may settle or forget the list. The original is
  // counted up first, so that a settlement from within doesn't pay this share again.
  Flight arriving = *flight;
  ++flight->arrived;
  if (flight->arrived == flight->shares.size()) _flights.erase(flight);
  CreditNext(arriving);
}

void MoneyInFlight::CreditNext(Flight& flight) {
  // Shares are paid in their order, whichever particle lands: the second arrival pays the second
  // share.
  double share = flight.shares[flight.arrived++];
  Note(flight.currency, -share);
  flight.credit(share);
}

void MoneyInFlight::Settle() {
  // A credit may raise the inn's level, whose reward comes on top.
  while (!_flights.empty()) SettleFirst(_flights);
}

void MoneyInFlight::SettleFirst(std::list<Flight>& flights) {
  // Taken off the list before paying, so that a nested Settle can't find it.
  Flight flight = std::move(flights.front());
  flights.pop_front();
  while (flight.arrived < flight.shares.size()) CreditNext(flight);
}

void MoneyInFlight::Update() {
  // Lost flights are paid only after the loop, as a credit may change _flights during the walk.
  std::list<Flight> lost;
  for (auto flight = _flights.begin(); flight != _flights.end();) {
    auto next = std::next(flight);
    if (!flight->layer || !flight->layer->CanFly()) {
      lost.splice(lost.end(), _flights, flight);
    } else if (!flight->isHeld && flight->started < flight->shares.size() &&
               engine::Time::Now() >= flight->nextStart) {
      StartNext(*flight);
    }
    flight = next;
  }
  while (!lost.empty()) SettleFirst(lost);
}

}  // namespace inn
