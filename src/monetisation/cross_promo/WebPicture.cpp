/*
 * Shows a picture from the web or from the game's own sprites. A web address is first noted in
 * _wanted and downloaded at once if the component is enabled, otherwise by the next OnEnable.
 * Derived classes replace DownloadImg alone and leave the bookkeeping to Download.
 */
#include "monetisation/cross_promo/WebPicture.h"

#include "engine/core/AssetStore.h"
#include "engine/ui/Picture.h"
#include "services/MakersServices.h"

namespace monetisation {

engine::Picture* WebPicture::image() {
  if (!_image) _image = Get<engine::Picture>();
  return _image;
}

void WebPicture::SetPicture(const std::string& path, bool isExternal) {
  if (isExternal) {
    _wanted = path;
    if (_isRunning) Begin();
  } else if (auto* sprite = engine::Assets::Load<engine::Sprite>(path)) {
    image()->sprite = sprite;
  }
}

void WebPicture::OnEnable() {
  _isRunning = true;
  Begin();
}

void WebPicture::Begin() {
  if (!_wanted.empty()) StartRoutine(Download(_wanted));
}

// What is interrupted begins anew.
engine::Routine WebPicture::Download(std::string url) {
  // If B is asked for while A loads, _wanted is B when A ends and is kept. An address that was
  // tried to the end is cleared even if it failed, so enabling again doesn't repeat it.
  co_await DownloadImg(url);
  if (_wanted == url) _wanted.clear();
}

engine::Routine WebPicture::DownloadImg(std::string url) {
  engine::HttpReply reply;
  co_await services::Fetch(engine::HttpRequest::Get(url), &reply);
  if (reply.result != engine::HttpResult::Success) co_return;
  std::optional<engine::Image> picture;
  co_await DownloadedPicture::Decode(std::move(reply.body), &picture);
  _shown.Show(*image(), std::move(picture));
}

}  // namespace monetisation
