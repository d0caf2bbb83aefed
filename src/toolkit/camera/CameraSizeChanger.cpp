/*
 * Sets a camera's orthographic size from the authored entry whose ratio is closest to that of the
 * camera's pixel rectangle.
 */
#include "toolkit/camera/CameraSizeChanger.h"

#include <algorithm>
#include <cmath>

namespace toolkit {

void CameraSizeChanger::RefreshCameraSize() {
  if (!_targetCamera || _aspectConfigs.empty()) return;
  engine::Rect pixels = _targetCamera->PixelRect();
  if (pixels.height <= 0) return;
  float ratio = pixels.width / pixels.height;
  // At 1920 by 1080 the ratio is about 1.78, so an entry of 2.0 wins over one of 1.33. On a tie
  // the earlier entry wins.
  auto nearest = std::ranges::min_element(
      _aspectConfigs, {}, [ratio](const AspectConfig& c) { return std::fabs(c.Ratio - ratio); });
  _targetCamera->SetOrthographicSize(nearest->Size);
}

ENGINE_TYPE_AS(CameraSizeChanger::AspectConfig, engineType_AspectConfig) {
  type.Field("Ratio", &CameraSizeChanger::AspectConfig::Ratio);
  type.Field("Size", &CameraSizeChanger::AspectConfig::Size);
}

ENGINE_TYPE(CameraSizeChanger) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_targetCamera, _aspectConfigs);
  ENGINE_METHODS(RefreshCameraSize);
}

}  // namespace toolkit
