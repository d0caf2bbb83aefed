/*
 * Registers named figures of the inn as callbacks, so that each is worked out when it is asked
 * for, and totals the coins gained and lost by comparing every new balance with the one before.
 */
#include "sim/InnReport.h"

#include "engine/app/Report.h"
#include "inn/HotelController.h"
#include "inn/economy/EconomyManager.h"
#include "sim/queues/ClientSpawnController.h"
#include "toolkit/records/StatisticsController.h"

namespace sim {

ENGINE_TYPE(InnReport) {
  type.Base<engine::Component>();
}

using engine::Report;
using inn::EconomyManager;

void InnReport::OnCreate() {
  Report::Add("minutes", [] { return engine::Time::Now() / 60; });
  Report::Add("coins", [] { return EconomyManager::Instance()->SoftCurrency(); });
  // Reads a field of this component, which therefore has to live as long as the callback may be
  // called.
  Report::Add("coinsEarned", [this] { return _earned; });
  Report::Add("coinsSpent", [this] { return _spent; });
  Report::Add("gems", [] { return EconomyManager::Instance()->HardCurrency(); });
  Report::Add("tickets", [] { return EconomyManager::Instance()->AdTicket(); });
  Report::Add("tipsPerMinute", [] { return EconomyManager::TipsPerMinute(); });
  Report::Add("reputation", [] { return EconomyManager::Instance()->Reputation(); });
  Report::Add("level",
              [] { return EconomyManager::Instance()->Progression().CurrentLevel() + 1.0; });
  Report::Add("guestsServed", [] {
    return toolkit::StatisticsController::Instance()->GetStatisticValue("DepartedGuests");
  });
  Report::Add("guestsWaiting", [] {
    // Without a spawner the queue counts as empty.
    ClientSpawnController* spawner = inn::HotelController::Instance()->Spawner();
    return spawner ? static_cast<double>(spawner->CurrentQueueSize()) : 0.0;
  });
}

void InnReport::OnStart() {
  EconomyManager::Instance()->SoftCurrencyChanged.Add(this, &InnReport::OnCoins);
}

void InnReport::OnCoins(double balance) {
  // A negative _coins means that no balance is known yet, so the first one only sets the baseline.
  // Balances of 100, 150 and 120 in turn give 50 earned and 30 spent.
  double gain = _coins < 0 ? 0 : balance - _coins;
  (gain > 0 ? _earned : _spent) += std::abs(gain);
  _coins = balance;
}

}  // namespace sim
