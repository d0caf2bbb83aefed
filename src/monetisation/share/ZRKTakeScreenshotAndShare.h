#pragma once

#include "engine/core/SceneObject.h"
#include "engine/ui/CanvasGroup.h"
#include "monetisation/share/ScreenTaker.h"

namespace monetisation {

// Takes one kind of screenshot, with the interface set up for it, and offers to share it.
class ZRKTakeScreenshotAndShare : public engine::Component {
 public:
  void TakeScreenshot();
  void TakeRectScreenshot();
  // Of what the second camera sees.
  void TakeSecondCameraScreenShot();
  void ImageTaken(Photo photo);
  const std::string& ToShare() const { return toShare; }

  void OnStart() override;
  // A shot that is cut off leaves nothing hidden.
  void OnDisable() override;

 private:
  ENGINE_DESCRIBED(ZRKTakeScreenshotAndShare);
  void SetUp(bool forShot);
  engine::Routine ShareTaken(Photo photo);
  engine::Routine ShareSecondCamera();
  void LeaveSecondCamera();
  std::string Message() const;

  std::vector<engine::Ref<engine::SceneObject>> goToHide, goToShow;
  std::vector<engine::Ref<engine::CanvasGroup>> canvasToHide;
  engine::Ref<engine::RectTransform> screeenShotArea;
  std::string toShare;  // the game's own text when none is set
  std::vector<std::string> messagesScreen, messagesDiary;
  engine::Ref<engine::CanvasGroup> toDisableAtEnd;
  engine::Ref<engine::Camera> screenshotCamera, mainCamera;
  bool _isSetUp = false;
};

}  // namespace monetisation
