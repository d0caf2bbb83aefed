/*
 * Keeps the containers and events of a switch in step with a single on or off state.
 */
#include "screens/settings/BWToggle.h"

namespace screens {

ENGINE_TYPE(BWToggle) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(StatusChanged, TurnedOn, TurnedOff, _onContainer, _offContainer);
  ENGINE_METHODS(ToggleStatus);
}

void BWToggle::TurnOn(bool on, bool notify) {
  if (_onContainer) _onContainer->SetActive(on);
  if (_offContainer) _offContainer->SetActive(!on);
  // Comes after the containers, so TurnOn(false) on a new toggle still shows the right one.
  if (on == _isOn) return;
  _isOn = on;
  if (!notify) return;
  StatusChanged.Invoke(on);
  (on ? TurnedOn : TurnedOff).Invoke();
}

}  // namespace screens
