#include "screens/zones/ZoneUnlockedListener.h"

namespace screens {

ENGINE_TYPE(ZoneUnlockedListener) {
  type.Base<engine::Component>();
  type.Field("ZoneUnlocked", &ZoneUnlockedListener::ZoneUnlocked);
  type.Field("ZoneLocked", &ZoneUnlockedListener::ZoneLocked);
  type.Field("_targetZone", &ZoneUnlockedListener::_targetZone);
}

void ZoneUnlockedListener::OnStart() {
  inn::UnlockData& unlock = _targetZone->UnlockData();
  unlock.UnlockStateChanged.Add(this, &ZoneUnlockedListener::OnUnlocked);
  OnUnlocked(unlock);
}

void ZoneUnlockedListener::OnDestroy() {
  if (!_targetZone) return;
  _targetZone->UnlockData().UnlockStateChanged.Remove(this, &ZoneUnlockedListener::OnUnlocked);
}

void ZoneUnlockedListener::OnUnlocked(inn::UnlockData& unlock) {
  (unlock.IsUnlocked() ? ZoneUnlocked : ZoneLocked).Invoke();
}

}  // namespace screens
