/*
 * Shows a stage's time on a bar and dresses that bar for the currency the stage pays in.
 * SetCurrency picks icon and fill colour and stores the currency; OnTimeUpdated then moves the bar
 * and, for soft currency alone, resizes the icon with it. Reset eases bar and icon back to their
 * starting state between stages.
 */
#include "house_activities/minigames/MiniGameTimeSlider.h"

#include "engine/motion/Tween.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Slider.h"

namespace house_activities {

using engine::Tween;
using inn::CurrencyType;

ENGINE_TYPE(MiniGameTimeSlider) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_inverseProgress, _timeSlider, _currencyIndicator, _currencySmallScale, _fill,
                _softCurrencyIcon, _softCurrencyColor, _hardCurrencyIcon, _hardCurrencyColor);
}

void MiniGameTimeSlider::SetCurrency(CurrencyType currency) {
  _currencyIndicator->Owner()->SetLocalScale({1, 1, 1});
  _currency = currency;
  // Any other currency is still stored, but the icon and colour of the former one stay.
  if (currency != CurrencyType::HardCurrency && currency != CurrencyType::SoftCurrency) return;
  bool isHard = currency == CurrencyType::HardCurrency;
  _currencyIndicator->sprite = isHard ? _hardCurrencyIcon : _softCurrencyIcon;
  _fill->color = isHard ? _hardCurrencyColor : _softCurrencyColor;
}

void MiniGameTimeSlider::OnTimeUpdated(float elapsed) {
  float value = _inverseProgress ? 1 - elapsed : elapsed;
  _timeSlider->SetValue(value);
  if (_currency != CurrencyType::SoftCurrency) return;
  // Maps a bar value of 0 to the small scale and 1 to full size: with 0.7, a half-full bar gives
  // 0.7 + 0.5 * 0.3 = 0.85.
  float scale = _currencySmallScale + _timeSlider->Value() * (1 - _currencySmallScale);
  _currencyIndicator->Owner()->SetLocalScale({scale, scale, scale});
}

void MiniGameTimeSlider::Reset() {
  Tween::Slide(_timeSlider, _inverseProgress ? 1 : 0, 0.15f).SetEase(engine::Ease::InOutSine);
  Tween::Scale(_currencyIndicator->Owner(), 1, 0.15f).SetEase(engine::Ease::OutBack);
}

}  // namespace house_activities
