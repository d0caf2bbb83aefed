/*
 * Shows a photo that turns from black to its own colours, saves it and passes it on for sharing.
 * RevealPhoto replaces the photo before it, starts the animations and lets the save run beside
 * them, with a label to report the result. The image stays in _currentPhoto for sharing, while the
 * sprite made from it belongs to this component, which destroys it before the next photo and at
 * its own end.
 */
#include "screens/photo/PhotoRevealer.h"

#include "engine/app/Platform.h"
#include "engine/motion/Tween.h"
#include "engine/platform/TextForm.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "framework/save/KeysFile.h"
#include "framework/texts/Localization.h"
#include "framework/tools/Tovra.h"
#include "monetisation/share/ShareManager.h"
#include "services/ServiceThread.h"
#include "toolkit/tweens/TweenUtilities.h"

namespace screens {

using engine::Tween;

ENGINE_TYPE(PhotoRevealer) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_container, _tweener, _revealer, _txtDate, _txtSaved, _blocker, _revealDelay,
                _revealDuration, _closeDelay);
  ENGINE_METHODS(OnCloseClicked, OnShareClicked);
}

void PhotoRevealer::RevealPhoto(monetisation::Photo photo) {
  // Has to come before _sprite is overwritten, or the old sprite could no longer be destroyed.
  ReleasePhoto();
  _currentPhoto = std::move(photo);
  _sprite =
      engine::Sprite::Make(engine::WholeTexture(std::make_shared<engine::Texture>(*_currentPhoto)));
  _revealer->sprite = _sprite;

  _container->SetActive(true);
  _blocker->color.a = 0;
  Tween::Fade(_blocker, 1, _revealDelay);
  _tweener->TweenAll();
  // A black tint hides the picture and a white one leaves its colours as they are. With the
  // default times the change starts after 0.3 seconds and is complete after 0.8.
  _revealer->color = {0, 0, 0, 1};
  Tween::Recolor(_revealer, {1, 1, 1, 1}, _revealDuration)
      .SetEase(engine::Ease::InOutSine)
      .SetDelay(_revealDelay);
  engine::DateTime today = engine::Platform::Current().clock->LocalNow();
  _txtDate->SetText(engine::Format("{0}-{1}-{2}", today.Day(), today.Month(), today.Year()));
  StartRoutine(SaveToAlbum());
}

void PhotoRevealer::ReleasePhoto() {
  // The picture lets go of the sprite before it is destroyed. This also runs from OnDestroy, when
  // the widget may be gone already.
  if (_revealer) _revealer->sprite = nullptr;
  if (_sprite) engine::Destroy(_sprite.Get());
  _sprite = nullptr;
}

engine::Routine PhotoRevealer::SaveToAlbum() {
  _txtSaved->SetText("");
  engine::Platform& platform = engine::Platform::Current();
  std::string name = "Burrowell " + engine::FormatDate(platform.clock->LocalNow(), "yyyy-MM-dd");
  // The closure holds the photo itself, so a new one may replace _currentPhoto while this save is
  // still running. The album is a bare pointer that the platform owns.
  auto save = [photo = _currentPhoto, name, album = platform.device.photos.get()] {
    std::vector<uint8_t> png = engine::EncodePng(*photo, false);
    return album->Save(name, {reinterpret_cast<const char*>(png.data()), png.size()});
  };
  // Lives in the routine, so the pointer to it stays valid during the wait. If it is still empty
  // afterwards, the save has failed.
  std::string place;
  co_await services::Beside(std::move(save), &place);
  _txtSaved->SetText(
      framework::Localization::Get(place.empty() ? "PHOTO_NOT_SAVED" : "PHOTO_SAVED"));
}

void PhotoRevealer::OnCloseClicked() {
  StartRoutine(Close());
}

engine::Routine PhotoRevealer::Close() {
  _tweener->TweenAllReverse();
  Tween::Fade(_blocker, 0, _closeDelay);
  // Hiding the container at once would cut off the animations that have just begun.
  co_await engine::Seconds(static_cast<double>(_closeDelay));
  _container->SetActive(false);
}

void PhotoRevealer::OnDisable() {
  // Hides the photo without the closing animation, so that it isn't still open when the component
  // is enabled again.
  if (_container) _container->SetActive(false);
}

void PhotoRevealer::OnShareClicked() {
  auto* share = framework::Tovra::Share();
  if (!share) return;
  std::string text = std::string("#Burrowell ") + DazozEvuvazade::KeysFile::ShareURL;
  share->ShareMediaCustomMessage(text, _currentPhoto, -1);
}

}  // namespace screens
