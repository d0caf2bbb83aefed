/*
 * Shifts the uvRect of a picture by speed times frame time while scroll is on. Without a picture,
 * set or found on its own object, the component disables itself at the start.
 */
#include "toolkit/widgets/UIUvScroller.h"

#include "engine/core/GameRun.h"

namespace toolkit {

void UIUvScroller::OnStart() {
  if (!target) target = Get<engine::TexturePicture>();
  if (!target) {
    SetEnabled(false);
    return;
  }
  if (!useRandomStartScroll) return;
  // An axis that stands still keeps the offset it was given.
  if (xSpeed != 0) target->uvRect.x = engine::Random::Range(0.0f, 10.0f);
  if (ySpeed != 0) target->uvRect.y = engine::Random::Range(0.0f, 10.0f);
}

void UIUvScroller::OnFrame() {
  if (!scroll || !target) return;
  target->uvRect.x += xSpeed * engine::Time::Delta();
  target->uvRect.y += ySpeed * engine::Time::Delta();
}

ENGINE_TYPE(UIUvScroller) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(target, ySpeed, xSpeed, scroll, useRandomStartScroll);
  ENGINE_METHODS(SetScroll);
}

}  // namespace toolkit
