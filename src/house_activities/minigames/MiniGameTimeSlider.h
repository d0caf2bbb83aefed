/*
 * Declares a bar that is told the time and the currency from outside and keeps only the currency
 * between calls.
 */
#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"
#include "inn/economy/CurrencyType.h"

namespace engine {
class Picture;
class Slider;
class Sprite;
}  // namespace engine

namespace house_activities {

// The stage's time, with what the stage pays.
class MiniGameTimeSlider : public engine::Component {
 public:
  void SetCurrency(inn::CurrencyType currency);
  void OnTimeUpdated(float elapsed);
  void Reset();

 private:
  ENGINE_DESCRIBED(MiniGameTimeSlider);
  // When set, an elapsed 0.25 is shown as 0.75, and Reset returns to 1 instead of 0.
  bool _inverseProgress = false;  // runs down
  engine::Ref<engine::Slider> _timeSlider;
  engine::Ref<engine::Picture> _currencyIndicator;
  // Size of the soft currency icon when the bar stands at 0.
  float _currencySmallScale = 0.7f;
  engine::Ref<engine::Picture> _fill;
  engine::Ref<engine::Sprite> _softCurrencyIcon, _hardCurrencyIcon;
  engine::Color _softCurrencyColor, _hardCurrencyColor;
  inn::CurrencyType _currency = inn::CurrencyType::SoftCurrency;
};

}  // namespace house_activities
