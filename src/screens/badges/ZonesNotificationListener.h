#pragma once

#include <string>
#include <vector>

#include "inn/catalog/ZoneData.h"
#include "screens/badges/BadgeSource.h"

namespace inn {
class TipsCounter;
}
namespace toolkit {
class ViewNotificationIndicator;
}

namespace screens {

// Marks the arrows that lead to something to collect, to buy or to play, however far it is.
class ZonesNotificationListener final : public BadgeSource {
 public:
  void CheckNotify();

  void OnStart() override;

 private:
  ENGINE_DESCRIBED(ZonesNotificationListener);
  using Visited = std::vector<const inn::ZoneData*>;

  engine::Routine Begin();
  void OnZoneChanged();
  void Follow(inn::ZoneData* zone);
  bool VerifyZoneNotification(inn::ZoneData* zone, Visited& visited) const;
  void OnZoneStatusChanged(inn::UnlockData&) { CheckNotify(); }
  void OnMoneyChanged(double) { CheckNotify(); }
  void OnDropsChanged(const std::string&) { CheckNotify(); }

  engine::Ref<toolkit::ViewNotificationIndicator> _leftIndicator, _rightIndicator, _upIndicator,
      _downIndicator;
  engine::Ref<inn::ZoneData> _currentZone;
  engine::Listening _ofNeighbours;
};

}  // namespace screens
