/*
 * Sets the anchors of a rect transform so that the chosen sides follow the screen's safe area.
 * Enabling fills in unset references, subscribes to the screen's changes and applies the area at
 * once. Each later ScreenChanged applies it again.
 */
#include "toolkit/widgets/UISafeArea.h"

#include "engine/app/Input.h"

namespace toolkit {

using engine::Vec2;

void UISafeArea::OnEnable() {
  if (!rectTransform) rectTransform = Owner()->Rect();
  if (!canvas) canvas = engine::Canvas::Of(Owner());
  ScreenChangesReporter::Instance();
  EventBus::Instance().SubscribeListener(WhileEnabled(this), &UISafeArea::OnScreenChanged);
  ApplySafeArea();
}

void UISafeArea::OnScreenChanged(IEventPublisher*, const ScreenChangesReporter::ScreenChanged&) {
  ApplySafeArea();
}

void UISafeArea::ApplySafeArea() {
  if (!rectTransform || !canvas) return;
  engine::Rect safe = engine::Screen::SafeArea(), pixels = canvas->PixelRect();
  // A canvas without a size would mean a division by zero.
  if (pixels.width <= 0 || pixels.height <= 0) return;
  Vec2 min = rectTransform->AnchorMin(), max = rectTransform->AnchorMax();
  // On a canvas 1000 pixels wide, a safe area from 50 to 950 gives the anchors 0.05 and 0.95.
  if (allowHorizontalMin) min.x = safe.x / pixels.width;
  if (allowVerticalMin) min.y = safe.y / pixels.height;
  if (allowHorizontalMax) max.x = safe.Right() / pixels.width;
  if (allowVerticalMax) max.y = safe.Top() / pixels.height;
  rectTransform->SetAnchors(min, max);
}

ENGINE_TYPE(UISafeArea) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(rectTransform, canvas, allowHorizontalMin, allowHorizontalMax, allowVerticalMin,
                allowVerticalMax);
  ENGINE_METHODS(ApplySafeArea);
}

}  // namespace toolkit
