#pragma once

#include "engine/core/SceneObject.h"
#include "monetisation/cross_promo/DownloadedPicture.h"

namespace monetisation {

// Base of views with a picture from the web. A picture that doesn't come leaves the old one.
class WebPicture : public engine::Component {
 public:
  // Its own unless authored.
  engine::Picture* image();
  // From an address, or a sprite of the game.
  void SetPicture(const std::string& path, bool isExternal);

  void OnEnable() override;
  void OnDisable() override { _isRunning = false; }

 protected:
  virtual engine::Routine DownloadImg(std::string url);

  engine::Ref<engine::Picture> _image;
  DownloadedPicture _shown;

 private:
  void Begin();
  engine::Routine Download(std::string url);
  std::string _wanted;  // until it was asked for
  bool _isRunning = false;
};

}  // namespace monetisation
