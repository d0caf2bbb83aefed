#pragma once

#include "engine/core/Component.h"
#include "engine/ui/Canvas.h"

namespace toolkit {

// Keeps a canvas in front of whichever camera is the main one.
class MainCameraChanger : public engine::Component {
 public:
  void OnStart() override;
  void OnLateFrame() override;

 private:
  ENGINE_DESCRIBED(MainCameraChanger);
  engine::Ref<engine::Canvas> _targetCanvas;
  engine::Ref<engine::Camera> _currentCamera;
};

}  // namespace toolkit
