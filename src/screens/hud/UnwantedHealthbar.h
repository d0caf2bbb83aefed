#pragma once

#include "engine/core/Component.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Slider.h"
#include "sim/visitors/IHittable.h"

namespace screens {

// How much longer an unwanted guest withstands the player's taps.
class UnwantedHealthbar final : public engine::Component {
 public:
  // 0 to 1.
  void UpdateHealthBar(float health);

  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(UnwantedHealthbar);
  void OnHitReceived();

  engine::Ref<sim::IHittable> _guestHolder;
  engine::Ref<engine::Slider> _healthBar;
  engine::Tween _slide;
};

}  // namespace screens
