#include "monetisation/cross_promo/DownloadedPicture.h"

#include <chrono>
#include <future>

#include "engine/core/GameRun.h"
#include "engine/graphics/PictureFile.h"
#include "engine/ui/Picture.h"

namespace monetisation {

bool DownloadedPicture::Show(engine::Picture& picture, std::string_view bytes) {
  return Show(picture, engine::DecodePicture(bytes));
}

engine::Routine DownloadedPicture::Decode(std::string bytes, std::optional<engine::Image>* image) {
  auto decoding = std::async(std::launch::async, [bytes = std::move(bytes)] {
    return engine::DecodePicture(bytes);
  });
  co_await engine::Until([&decoding] {
    return decoding.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
  });
  *image = decoding.get();
}

bool DownloadedPicture::Show(engine::Picture& picture, std::optional<engine::Image> image) {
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
