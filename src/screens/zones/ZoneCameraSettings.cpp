/*
 * Moves the target camera straight to the set position when a zone is selected, taking the main
 * camera if none is set and doing nothing without one.
 */
#include "screens/zones/ZoneCameraSettings.h"

namespace screens {

ENGINE_TYPE(ZoneCameraSettings) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_cameraTarget, _cameraPosition);
  ENGINE_METHODS(OnZoneSelected);
}

void ZoneCameraSettings::OnZoneSelected() {
  if (!_cameraTarget) _cameraTarget = engine::Camera::Main();
  if (_cameraTarget) _cameraTarget->Owner()->SetPosition(_cameraPosition);
}

}  // namespace screens
