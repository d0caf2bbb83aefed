#pragma once

#include "engine/core/Math.h"
#include "engine/core/SceneObject.h"

namespace monetisation {

// Tries out every place in which the makers' games show: screens/CrossPromoExample.
class CrossPromoExample final : public engine::Component {
 public:
  void ShowBanner();
  void ShowBannerAnimated();
  void ShowIcon();
  void ShowIconAnimated();
  void ShowRectangle(bool animated);
  void ShowPopup();
  void ShowPopupAnimated();
  void ShowFullscreen();
};

// Grows its object with the screen.
class CrossPromoScaler final : public engine::Component {
 public:
  void OnStart() override;

 private:
  ENGINE_DESCRIBED(CrossPromoScaler);
  engine::Vec2 originalSize{1024, 768};
};

}  // namespace monetisation
