/*
 * Decodes downloaded bytes away from the game's thread and puts the image on an interface picture.
 * The sprite made for it is owned here and replaced with each new image.
 */
#include "monetisation/cross_promo/DownloadedPicture.h"

#include "engine/core/GameRun.h"
#include "engine/graphics/PictureFile.h"
#include "engine/ui/Picture.h"
#include "services/ServiceThread.h"

namespace monetisation {

engine::Routine DownloadedPicture::Decode(std::string bytes, std::optional<engine::Image>* image) {
  // The job owns the bytes, while `image` must outlive the wait.
  auto decode = [bytes = std::move(bytes)] { return engine::DecodePicture(bytes); };
  co_await services::Beside(std::move(decode), image);
}

bool DownloadedPicture::Show(engine::Picture& picture, std::optional<engine::Image> image) {
  if (!image) return false;
  auto texture = std::make_shared<engine::Texture>(std::move(*image));
  engine::Ref<engine::Sprite> sprite = engine::Sprite::Make(engine::WholeTexture(texture));
  picture.sprite = sprite;
  picture.SetEnabled(true);
  // Comes after the new sprite is set, so the picture never points to a destroyed one.
  Release();
  _sprite = sprite;
  return true;
}

void DownloadedPicture::Release() {
  // While the game is ending, or once it is gone, the reference is merely dropped.
  bool isPlaying = engine::GameRun::Exists() && !engine::GameRun::Current().IsEnding();
  if (_sprite && isPlaying) engine::Destroy(_sprite.Get());
  _sprite = nullptr;
}

}  // namespace monetisation
