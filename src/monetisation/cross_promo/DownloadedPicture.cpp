#include "monetisation/cross_promo/DownloadedPicture.h"

#include "engine/core/GameRun.h"
#include "engine/graphics/PictureFile.h"
#include "engine/ui/Picture.h"

namespace monetisation {

bool DownloadedPicture::Show(engine::Picture& picture, std::string_view bytes) {
  auto image = engine::DecodePicture(bytes);
  if (!image) return false;
  auto texture = std::make_shared<engine::Texture>(std::move(*image));
  engine::Ref<engine::Sprite> sprite = engine::Sprite::Make(engine::WholeTexture(texture));
  picture.sprite = sprite;
  picture.SetEnabled(true);
  Release();
  _sprite = sprite;
  return true;
}

void DownloadedPicture::Release() {
  bool isPlaying = engine::GameRun::Exists() && !engine::GameRun::Current().IsEnding();
  if (_sprite && isPlaying) engine::Destroy(_sprite.Get());
  _sprite = nullptr;
}

}  // namespace monetisation
