#include "screens/zones/ZoneCameraSettings.h"

namespace screens {

ENGINE_TYPE(ZoneCameraSettings) {
  type.Base<engine::Component>();
  type.Field("_cameraTarget", &ZoneCameraSettings::_cameraTarget);
  type.Field("_cameraPosition", &ZoneCameraSettings::_cameraPosition);
  type.Method("OnZoneSelected", &ZoneCameraSettings::OnZoneSelected);
}

void ZoneCameraSettings::OnZoneSelected() {
  if (!_cameraTarget) _cameraTarget = engine::Camera::Main();
  if (_cameraTarget) _cameraTarget->Owner()->SetPosition(_cameraPosition);
}

}  // namespace screens
