/*
 * Passes each button's call to the matching method of CrossPromoManager, with or without a
 * direction for the animation. The calls go through Manager(), which first deletes the stored time
 * of the last impression. Apart from that, CrossPromoScaler fits its object to the screen once, at
 * the start.
 */
#include "monetisation/cross_promo/CrossPromoExample.h"

#include "engine/app/Input.h"
#include "engine/app/Platform.h"
#include "monetisation/cross_promo/CrossPromoManager.h"

namespace monetisation {

using AdDirection = CrossPromoManager::AdDirection;

ENGINE_TYPE(CrossPromoExample) {
  type.Base<engine::Component>();
  ENGINE_METHODS(ShowBanner, ShowBannerAnimated, ShowIcon, ShowIconAnimated, ShowRectangle,
                 ShowPopup, ShowPopupAnimated, ShowFullscreen);
}
ENGINE_TYPE(CrossPromoScaler) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(originalSize);
}

// Developers need not wait between two games.
static CrossPromoManager& Manager() {
  engine::Platform::Current().preferences.Delete(CrossPromoManager::LastImpressionKey);
  // A manager must exist before a button is pressed, as this is dereferenced untested.
  return *CrossPromoManager::Instance();
}

void CrossPromoExample::ShowBanner() {
  Manager().ShowBanner(AdDirection::None);
}
void CrossPromoExample::ShowBannerAnimated() {
  Manager().ShowBanner(AdDirection::Top);
}
void CrossPromoExample::ShowIcon() {
  Manager().ShowIcon(AdDirection::None);
}
void CrossPromoExample::ShowIconAnimated() {
  Manager().ShowIcon(AdDirection::Pop);
}
void CrossPromoExample::ShowRectangle(bool animated) {
  Manager().ShowRectangle(animated ? AdDirection::Pop : AdDirection::None);
}
void CrossPromoExample::ShowPopup() {
  Manager().ShowPopup(AdDirection::None);
}
void CrossPromoExample::ShowPopupAnimated() {
  Manager().ShowPopup(AdDirection::Pop);
}
void CrossPromoExample::ShowFullscreen() {
  Manager().ShowFullscreen();
}

void CrossPromoScaler::OnStart() {
  // The longer side counts, so 2048x1536 and 1536x2048 both give a factor of 2 with the default
  // width of 1024.
  float factor = static_cast<float>(std::max(engine::Screen::Width(), engine::Screen::Height())) /
                 originalSize.x;
  Owner()->SetLocalScale({factor, factor, factor});
  // The offset grows too, or the object would drift from its place in the layout: (100, 50)
  // becomes (200, 100).
  Owner()->SetLocalPosition(Owner()->LocalPosition() * factor);
}

}  // namespace monetisation
