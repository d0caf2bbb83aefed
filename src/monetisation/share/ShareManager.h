#pragma once

#include "monetisation/share/ZRKTakeScreenshotAndShare.h"

namespace monetisation {

// Shares pictures of the game; `Tovra::Share()`.
class ShareManager : public engine::Component {
 public:
  void TakeFullScreenshoot();
  void TakeRectTransformScreenshoot();
  void TakeSecondCameraScreenshoot();

  // The identifier names the screen that shares, or is -1.
  void ShareMediaDefaultMessage(Photo photo, int screen);
  void ShareMediaCustomMessage(const std::string& message, Photo photo, int screen);

 private:
  ENGINE_DESCRIBED(ShareManager);
  engine::Ref<ZRKTakeScreenshotAndShare> rectTransform, mainScreenshot, secondCameraZRK;
  engine::Ref<engine::Camera> secondCamera;
};

}  // namespace monetisation
