/*
 * Remembers the main camera at start and, late in the frame, hands the canvas the current main
 * camera if it is another than the remembered one.
 */
#include "toolkit/camera/MainCameraChanger.h"

#include "engine/world/Camera.h"

namespace toolkit {

void MainCameraChanger::OnStart() {
  _currentCamera = engine::Camera::Main();
}

void MainCameraChanger::OnLateFrame() {
  engine::Camera* main = engine::Camera::Main();
  if (main != _currentCamera && _targetCanvas) _targetCanvas->worldCamera = main;
}

ENGINE_TYPE(MainCameraChanger) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_targetCanvas);
}

}  // namespace toolkit
