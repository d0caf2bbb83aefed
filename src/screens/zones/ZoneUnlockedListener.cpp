/*
 * Raises ZoneUnlocked or ZoneLocked for one target zone, once at the start from its present state
 * and again whenever its unlock state changes.
 */
#include "screens/zones/ZoneUnlockedListener.h"

namespace screens {

ENGINE_TYPE(ZoneUnlockedListener) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(ZoneUnlocked, ZoneLocked, _targetZone);
}

void ZoneUnlockedListener::OnStart() {
  inn::UnlockData& unlock = _targetZone->UnlockData();
  unlock.UnlockStateChanged.Add(this, &ZoneUnlockedListener::OnUnlocked);
  OnUnlocked(unlock);
}

void ZoneUnlockedListener::OnUnlocked(inn::UnlockData& unlock) {
  (unlock.IsUnlocked() ? ZoneUnlocked : ZoneLocked).Invoke();
}

}  // namespace screens
