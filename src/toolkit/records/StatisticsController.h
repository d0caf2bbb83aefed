#pragma once

#include <map>
#include <string>

#include "engine/core/Event.h"
#include "toolkit/core/StageSingleton.h"

namespace framework {
class VariableBase;
}

namespace toolkit {

// Counts what the player does, by name. Session counters start at nothing with every launch.
// Persistent ones are variables of the save, declared in the collection "PersistentPlayerStats".
// One name may be both; its listeners hear either.
class StatisticsController : public StageSingleton<StatisticsController> {
 public:
  static constexpr const char* PersistentStatsInventory = "PersistentPlayerStats";

  const std::map<std::string, double>& Statistics() const { return _statistics; }
  double GetStatisticValue(const std::string& key) const;
  // Adds to the counter; gives the new total.
  double ReportStatistic(const std::string& key, double value);
  void ResetStatistic(const std::string& key);

  // None when the save declares no such variable.
  framework::VariableBase* GetPersistentStat(const std::string& key) const;
  double GetPersistentStatisticValue(const std::string& key) const;
  // Adds the whole part of the value. For a name that isn't declared nothing is stored, and the
  // listeners hear the value itself.
  double ReportPersistentStatistic(const std::string& key, double value);
  void ResetPersistentStatistic(const std::string& key);

  // The listener is called at once with the session value, and then at every change:
  //   void OnStatistic(const std::string& name, double value);
  template <class Owner, class Base>
  void SubscribeToStatistic(const std::string& key, Owner owner,
                            void (Base::*listener)(const std::string&, double)) {
    _notifiers[key].Add(owner, listener);
    (static_cast<Base*>(owner)->*listener)(key, GetStatisticValue(key));
  }
  template <class Owner, class Base>
  void UnsubscribeFromStatistic(const std::string& key, Owner* owner,
                                void (Base::*listener)(const std::string&, double)) {
    if (auto found = _notifiers.find(key); found != _notifiers.end()) {
      found->second.Remove(owner, listener);
    }
  }

 protected:
  void InitializeSingleton() override { SetAsPersistentSingleton(); }

 private:
  void Notify(const std::string& key, double value) const;

  std::map<std::string, double> _statistics;
  std::map<std::string, engine::Event<const std::string&, double>> _notifiers;
};

}  // namespace toolkit
