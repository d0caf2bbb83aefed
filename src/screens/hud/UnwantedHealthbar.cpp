/*
 * Sets the bar sliding towards full at each enabling, and towards the guest's current health at
 * each hit.
 */
#include "screens/hud/UnwantedHealthbar.h"

namespace screens {

ENGINE_TYPE(UnwantedHealthbar) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_guestHolder, _healthBar);
  ENGINE_METHODS(UpdateHealthBar);
}

void UnwantedHealthbar::OnEnable() {
  if (_guestHolder)
    _guestHolder->HitReceived().Add(WhileEnabled(this), &UnwantedHealthbar::OnHitReceived);
  UpdateHealthBar(1);
}

void UnwantedHealthbar::OnHitReceived() {
  UpdateHealthBar(_guestHolder->CurrentHealth());
}

void UnwantedHealthbar::UpdateHealthBar(float health) {
  // Hits can come faster than a slide ends, and two slides would pull the bar to different values.
  _slide.Kill();
  _slide = engine::Tween::Slide(_healthBar, health, 0.1f);
}

}  // namespace screens
