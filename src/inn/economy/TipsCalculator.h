#pragma once

#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/platform/DateTime.h"

namespace inn {

class TipsCounter;
class ZoneData;

// Earns tips for its counters by the device's UTC clock, also while the game is closed.
class TipsCalculator : public engine::Component {
 public:
  double GetTipsPerMinute() const;
  double GetMinutesSinceLastUpdate() const;
  // Now, when the save has no such variable.
  engine::DateTime LastTimeUpdated() const;

  void OnEnable() override;
  void OnStart() override;

 private:
  ENGINE_DESCRIBED(TipsCalculator);
  engine::Routine CreditTips();

  std::string _lastTimeUpdatedVar;
  std::vector<engine::Ref<ZoneData>> _zones;
  float _updateRate = 60;
  std::vector<engine::Ref<TipsCounter>> _counters;
  bool _hasStarted = false;
};

}  // namespace inn
