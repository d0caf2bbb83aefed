/*
 * Starts screenshots and passes finished photos on to be shared. The taking is left to three
 * helpers, for the whole screen, a rectangle and a second camera. Photos come back through the two
 * share methods, which hand them over and report the sharing.
 */
#include "monetisation/share/ShareManager.h"

#include "engine/platform/Log.h"
#include "engine/world/Camera.h"
#include "monetisation/share/SocialShare.h"
#include "online/FirebaseManager.h"

namespace monetisation {

ENGINE_TYPE(ShareManager) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(rectTransform, mainScreenshot, secondCameraZRK, secondCamera);
  ENGINE_METHODS(TakeFullScreenshoot, TakeRectTransformScreenshoot, TakeSecondCameraScreenshoot);
}

void ShareManager::TakeFullScreenshoot() {
  mainScreenshot->TakeScreenshot();
}

void ShareManager::TakeRectTransformScreenshoot() {
  rectTransform->TakeRectScreenshot();
}

void ShareManager::TakeSecondCameraScreenshoot() {
  engine::Camera* main = engine::Camera::Main();
  secondCamera->SetEnabled(true);
  // Skipped when the second camera is the main one already, as this would turn off the camera just
  // enabled. The switch comes before the screenshot so that it is taken with the second camera.
  if (main && main != secondCamera.Get()) main->SetEnabled(false);
  secondCameraZRK->TakeSecondCameraScreenShot();
}

void ShareManager::ShareMediaDefaultMessage(Photo photo, int screen) {
  // The default text is the one set on mainScreenshot, whichever helper took the photo.
  ShareMediaCustomMessage(mainScreenshot->ToShare(), std::move(photo), screen);
}

void ShareManager::ShareMediaCustomMessage(const std::string& message, Photo photo, int screen) {
  engine::Log::Info("{}-ShareMedia", Name());
  SocialShareState::ShareMedia(message, std::move(photo));
  online::FirebaseManager::SendEvents("ShareIntent", {{"UIToShare", screen}});
}

}  // namespace monetisation
