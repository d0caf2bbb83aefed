#pragma once

#include "monetisation/cross_promo/DownloadedPicture.h"
#include "monetisation/share/ScreenTaker.h"

namespace monetisation {

// Tries out ScreenTaker: Space takes what lies under a rectangle, P the whole screen. The picture
// then shows.
class ScreenTakerExample final : public engine::Component {
 public:
  void OnFrame() override;

 private:
  ENGINE_DESCRIBED(ScreenTakerExample);
  void PaintPicture(const Photo& photo);

  engine::Ref<engine::RectTransform> rect;
  engine::Ref<engine::Picture> examplePicture;
  DownloadedPicture _shown;
};

}  // namespace monetisation
