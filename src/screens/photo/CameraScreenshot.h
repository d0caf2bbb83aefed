#pragma once

#include "engine/core/Component.h"
#include "engine/graphics/Image.h"

namespace engine {
class Camera;
class Picture;
class RectTransform;
}  // namespace engine

namespace screens {

class PhotoRevealer;

// Takes a square photo of the inn under the frame, without the interface. Bind the shutter to
// `OnCaptureClicked`.
class CameraScreenshot : public engine::Component {
 public:
  void OnCaptureClicked();
  void OnEnable() override;
  void OnDisable() override;

 private:
  ENGINE_DESCRIBED(CameraScreenshot);
  engine::Routine TakePhoto();
  engine::Image Capture();

  engine::Ref<engine::RectTransform> _rect;
  int textureWidth = 512, textureHeight = 512;
  engine::Ref<engine::Camera> _screenshotCamera;
  engine::Ref<engine::Picture> _flash;
  bool _isTakingPhoto = false;
  engine::Ref<PhotoRevealer> _revealer;
};

}  // namespace screens
