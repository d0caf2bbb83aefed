/*
 * Photographs what lies under a frame with a camera of its own and hides the change to the
 * finished photo behind a flash. The home screen stays hidden while this component is enabled.
 * TakePhoto captures first, then flashes, and hands the image to the revealer while the flash is
 * at its strongest; until then _isTakingPhoto holds off further clicks.
 */
#include "screens/photo/CameraScreenshot.h"

#include "engine/motion/Tween.h"
#include "engine/ui/Picture.h"
#include "engine/ui/RectTransform.h"
#include "engine/world/Camera.h"
#include "engine/world/SceneRenderer.h"
#include "inn/economy/GameSound.h"
#include "screens/hud/HomeScreen.h"
#include "screens/photo/PhotoRevealer.h"

namespace screens {

using engine::Tween;
using engine::Vec3;

ENGINE_TYPE(CameraScreenshot) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_rect, textureWidth, textureHeight, _screenshotCamera, _flash, _revealer);
  ENGINE_METHODS(OnCaptureClicked);
}

namespace {
constexpr float kFlashSeconds = 0.05f;
}

void CameraScreenshot::OnCaptureClicked() {
  if (!_isTakingPhoto) StartRoutine(TakePhoto());
}

void CameraScreenshot::OnEnable() {
  HomeScreen::Show(false);
}

void CameraScreenshot::OnDisable() {
  HomeScreen::Show(true);
  // A photo cut short never clears the flag itself, and clicks would be ignored from then on.
  _isTakingPhoto = false;
  if (!_flash) return;
  Tween::KillAll(_flash);
  _flash->Owner()->SetActive(false);
}

engine::Routine CameraScreenshot::TakePhoto() {
  _isTakingPhoto = true;
  auto photo = std::make_shared<engine::Image>(Capture());
  inn::PlaySfx("camera_SFX");
  _flash->color.a = 0;
  _flash->Owner()->SetActive(true);
  Tween::Fade(_flash, 1, kFlashSeconds);
  // The flash is full after 0.05 seconds, so the revealer starts behind it.
  co_await engine::Seconds(0.1);
  _revealer->RevealPhoto(photo);
  Tween fade = Tween::Fade(_flash, 0, kFlashSeconds);
  _isTakingPhoto = false;
  co_await fade.Finished();
  _flash->Owner()->SetActive(false);
}

engine::Image CameraScreenshot::Capture() {
  const engine::Camera* main = engine::Camera::Main();
  auto corners = _rect->WorldCorners();
  // Two opposite corners give the middle of the frame on screen.
  Vec3 middle = (main->WorldToScreen(corners[0]) + main->WorldToScreen(corners[2])) * 0.5f;
  middle.z = main->Near();
  Vec3 place = main->ScreenToWorld(middle);
  engine::SceneObject* camera = _screenshotCamera->Owner();
  // Only x and y follow the frame; the camera keeps its own depth.
  camera->SetPosition({place.x, place.y, camera->Position().z});
  _screenshotCamera->SetOrthographic(true);
  // An orthographic size is half the visible height: corners at y 1 and 5 give 2.
  _screenshotCamera->SetOrthographicSize((corners[2].y - corners[0].y) / 2);
  return engine::TakePicture(*_screenshotCamera, textureWidth, textureHeight);
}

}  // namespace screens
