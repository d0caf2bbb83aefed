/*
 * Takes a picture of the screen, of a rectangle or of a second camera's view, and passes it to
 * SocialShareState with a random text. The first two go through ScreenTaker: SetUp(true) changes
 * the interface, the callback reaches ImageTaken, and ShareTaken plays the flash, calls
 * SetUp(false) and shares. The second camera's way uses neither SetUp nor ScreenTaker and renders
 * the picture in its own routine. OnDisable ends whichever of the two is still going on.
 */
#include "monetisation/share/ZRKTakeScreenshotAndShare.h"

#include <cmath>

#include "engine/core/Random.h"
#include "engine/platform/Log.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "engine/world/Camera.h"
#include "engine/world/SceneRenderer.h"
#include "framework/save/KeysFile.h"
#include "framework/texts/Localization.h"
#include "monetisation/share/FlashEffect.h"
#include "monetisation/share/SocialShare.h"

namespace monetisation {

ENGINE_TYPE(ZRKTakeScreenshotAndShare) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(goToHide, goToShow, canvasToHide, screeenShotArea, toShare, toDisableAtEnd,
                screenshotCamera);
  ENGINE_METHODS(TakeScreenshot, TakeRectScreenshot, TakeSecondCameraScreenShot);
}

namespace {

// Keys are numbered from 1: "Share_Diary_" with a count of 3 asks for Share_Diary_1 to
// Share_Diary_3.
std::vector<std::string> Texts(const std::string& key, int count) {
  std::vector<std::string> texts;
  for (int i = 1; i <= count; ++i) {
    texts.push_back(framework::Localization::Get(key + engine::ToText(i)));
  }
  return texts;
}

void SetActive(const std::vector<engine::Ref<engine::SceneObject>>& objects, bool active) {
  for (engine::SceneObject* object : objects) {
    if (object) object->SetActive(active);
  }
}

}  // namespace

void ZRKTakeScreenshotAndShare::OnStart() {
  mainCamera = engine::Camera::Main();
  if (toShare.empty()) toShare = DazozEvuvazade::KeysFile::DefaultShareText;
  messagesScreen = Texts("Share_Screen_", 5);
  messagesDiary = Texts("Share_Diary_", 3);
}

void ZRKTakeScreenshotAndShare::OnDisable() {
  // Without the flag, disabling a component that is not in a shot would switch all its objects and
  // canvases.
  if (_isSetUp) SetUp(false);
  if (screenshotCamera && screenshotCamera->IsEnabled()) LeaveSecondCamera();
}

void ZRKTakeScreenshotAndShare::SetUp(bool forShot) {
  _isSetUp = forShot;
  SetActive(goToHide, !forShot);
  SetActive(goToShow, forShot);
  for (engine::CanvasGroup* canvas : canvasToHide) {
    if (!canvas) continue;
    // A group comes back with alpha 1 and interactable, whatever it had before the shot.
    canvas->alpha = forShot ? 0 : 1;
    canvas->interactable = !forShot;
  }
}

void ZRKTakeScreenshotAndShare::TakeScreenshot() {
  engine::Log::Info("{}-TakeScreenshot", Name());
  ScreenTaker* taker = ScreenTaker::Instance();
  // Tested before SetUp: with no taker no callback would come to bring the interface back.
  if (!taker) return engine::Log::Error("There is nothing that takes screenshots");
  SetUp(true);
  // The component can be gone when the picture arrives, so the callback holds a reference and
  // tests it.
  taker->CaptureScreen([self = engine::Ref(this)](Photo photo) {
    if (self) self->ImageTaken(std::move(photo));
  });
}

void ZRKTakeScreenshotAndShare::TakeRectScreenshot() {
  ScreenTaker* taker = ScreenTaker::Instance();
  if (!taker) return engine::Log::Error("There is nothing that takes screenshots");
  SetUp(true);
  taker->CaptureRect(screeenShotArea, [self = engine::Ref(this)](Photo photo) {
    if (self) self->ImageTaken(std::move(photo));
  });
}

void ZRKTakeScreenshotAndShare::ImageTaken(Photo photo) {
  engine::Log::Info("{}-ImageTaken", Name());
  if (photo && IsActiveAndEnabled()) {
    StartRoutine(ShareTaken(std::move(photo)));
  } else {
    // ShareTaken, which would restore the interface, is not started on this path, so it is done
    // here.
    SetUp(false);
  }
}

engine::Routine ZRKTakeScreenshotAndShare::ShareTaken(Photo photo) {
  // The photo is already taken, so the flash can't show in it.
  if (FlashEffect* flash = FlashEffect::Instance()) co_await flash->MakeFlashCo();
  SetUp(false);
  SocialShareState::ShareMedia(Message(), photo, toDisableAtEnd);
}

void ZRKTakeScreenshotAndShare::TakeSecondCameraScreenShot() {
  engine::Log::Info("{}-TakeSecondCameraScreenShot", Name());
  screenshotCamera->Owner()->SetActive(true);
  StartRoutine(ShareSecondCamera());
}

engine::Routine ZRKTakeScreenshotAndShare::ShareSecondCamera() {
  if (FlashEffect* flash = FlashEffect::Instance()) co_await flash->MakeFlashCo();
  co_await engine::EndOfFrame();
  engine::Rect size = screenshotCamera->PixelRect();
  // The size follows the height in pixels, taken as positive: a height of 1920 or -1920 gives
  // 1920.
  screenshotCamera->SetOrthographicSize(std::abs(size.height));
  auto photo = std::make_shared<engine::Image>(engine::TakePicture(
      *screenshotCamera, static_cast<int>(size.width), static_cast<int>(size.height)));
  // No canvas group is passed, so toDisableAtEnd is left as it is on this path.
  SocialShareState::ShareMedia(Message(), photo);
  // The image is already in memory, so the camera can be left before the sheet opens.
  LeaveSecondCamera();
}

void ZRKTakeScreenshotAndShare::LeaveSecondCamera() {
  screenshotCamera->SetEnabled(false);
  if (mainCamera) mainCamera->SetEnabled(true);
}

std::string ZRKTakeScreenshotAndShare::Message() const {
  int count = static_cast<int>(messagesScreen.size());
  std::string message =
      count ? messagesScreen[static_cast<size_t>(engine::Random::Range(0, count))] : "";
  return message + " " + toShare;
}

}  // namespace monetisation
