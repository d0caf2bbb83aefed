/*
 * Switches its targets by whether the reputation has reached a level or, with _alsoElsewhere, the
 * player is in another zone. Reputation and zone changes both end in Refresh, which touches the
 * targets only when the outcome differs from the last one.
 */
#include "screens/hud/ShownFromLevel.h"

#include "engine/core/SceneObject.h"
#include "inn/HotelController.h"
#include "inn/economy/EconomyManager.h"

namespace screens {

using inn::EconomyManager;
using inn::HotelController;

ENGINE_TYPE(ShownFromLevel) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_level, _duringPlay, _alsoElsewhere, _targets);
}

void ShownFromLevel::OnStart() {
  EconomyManager::Instance()->ReputationChanged.Add(this, &ShownFromLevel::OnReputationChanged);
  if (!_alsoElsewhere) return;
  HotelController::Instance()->CurrentZoneChanged.Add(this, &ShownFromLevel::Refresh);
  Refresh();
}

void ShownFromLevel::OnReputationChanged(double reputation) {
  const inn::ProgressionData& levels = EconomyManager::Instance()->Progression();
  // The computed level counts from 0 and _level from 1, so a result of 2 reaches a _level of 3.
  _isReached = levels.GetLevelByProgress(static_cast<float>(reputation)) + 1 >= _level;
  Refresh();
}

void ShownFromLevel::Refresh() {
  bool isShown = _isReached;
  if (_alsoElsewhere) {
    auto* hotel = HotelController::Instance();
    isShown |= hotel->CurrentZone() != hotel->GetZoneData(0);
  }
  // What shows itself or hides later isn't disturbed.
  if (_isShown == isShown || (_isShown && !_duringPlay)) return;
  // An empty optional equals neither true nor false, so the first refresh gets here whatever the
  // outcome. Once it is set, _duringPlay off freezes it.
  _isShown = isShown;
  for (engine::SceneObject* target : _targets) {
    if (target) target->SetActive(isShown);
  }
}

}  // namespace screens
