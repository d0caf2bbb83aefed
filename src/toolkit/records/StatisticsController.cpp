/*
 * Keeps two kinds of counters under string keys: session totals in a map here, and persistent ones
 * in variables fetched from SaveManager. Reports and resets of both end in Notify, which calls the
 * listeners of that key with the new value.
 */
#include "toolkit/records/StatisticsController.h"

#include <cmath>

#include "framework/save/SaveManager.h"

namespace toolkit {

using framework::SaveManager;
using framework::VariableBase;

double StatisticsController::GetStatisticValue(const std::string& key) const {
  auto found = _statistics.find(key);
  return found == _statistics.end() ? 0 : found->second;
}

double StatisticsController::ReportStatistic(const std::string& key, double value) {
  // A name not seen before is created at 0, so a first report of 5 gives 5.
  double total = _statistics[key] += value;
  Notify(key, total);
  return total;
}

void StatisticsController::ResetStatistic(const std::string& key) {
  auto found = _statistics.find(key);
  // An unknown name is neither created nor announced.
  if (found == _statistics.end()) return;
  found->second = 0;
  Notify(key, 0);
}

VariableBase* StatisticsController::GetPersistentStat(const std::string& key) const {
  return SaveManager::GetPersistentVariableBase(PersistentStatsInventory, key);
}

double StatisticsController::GetPersistentStatisticValue(const std::string& key) const {
  VariableBase* stat = GetPersistentStat(key);
  return stat ? stat->GetValue<double>() : 0;
}

double StatisticsController::ReportPersistentStatistic(const std::string& key, double value) {
  double total = value;
  if (VariableBase* stat = GetPersistentStat(key)) {
    total = stat->GetValue<double>();
    // NaN or infinity would spoil the stored total for good, so it is dropped and no listener is
    // called.
    if (!std::isfinite(value)) return total;
    // Truncation goes towards zero: 2.9 adds 2 and -2.9 takes away 2.
    total += std::trunc(value);
    stat->SetValue(total);
  }
  Notify(key, total);
  return total;
}

void StatisticsController::ResetPersistentStatistic(const std::string& key) {
  VariableBase* stat = GetPersistentStat(key);
  if (!stat) {
    engine::Log::Error("Stat not found " + key);
    return;
  }
  stat->SetValue(0.0);
  Notify(key, 0);
}

void StatisticsController::Notify(const std::string& key, double value) const {
  // Looks the name up without `[]`, which would add an empty entry for each name reported.
  if (auto found = _notifiers.find(key); found != _notifiers.end()) {
    found->second.Invoke(key, value);
  }
}

ENGINE_TYPE(StatisticsController) {
  StatisticsController::Describe(type);
}

}  // namespace toolkit
