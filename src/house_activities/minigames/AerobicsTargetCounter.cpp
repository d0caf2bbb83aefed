/*
 * Draws the marks of the aerobics game on the time bar and plays a looping demonstration of the
 * tap. The counter takes the state of each mark from the counts and its place from the runner's
 * Targets, so both must be up to date when the count is announced. The demonstration needs no game
 * and runs from its own timing.
 */
#include "house_activities/minigames/AerobicsTargetCounter.h"

#include "engine/motion/Tween.h"
#include "engine/ui/Picture.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Slider.h"
#include "house_activities/minigames/AerobicsGameRunner.h"

namespace house_activities {

ENGINE_TYPE(AerobicsTargetCounter) {
  type.Base<MiniGameTargetCounter>();
  ENGINE_FIELDS(_rectContainer, _softCurrencyRewardSprite, _hardCurrencyCheckSprite,
                _hardCurrencyUncheckedSprite, _hardCurrencyRewardSprite);
}

void AerobicsTargetCounter::OnTargetCountUpdated(int achieved, int target) {
  MiniGameTargetCounter::OnTargetCountUpdated(achieved, target);
  auto* runner = dynamic_cast<AerobicsGameRunner*>(_runner.Get());
  // With another kind of runner, or no marks, only the base class's update takes place.
  if (!runner || target <= 0) return;
  bool isHard = runner->StageCurrency() == inn::CurrencyType::HardCurrency;
  engine::Sprite* check = isHard ? _hardCurrencyCheckSprite : _checkSprite;
  engine::Sprite* open = isHard ? _hardCurrencyUncheckedSprite : _uncheckedSprite;
  engine::Sprite* reward = isHard ? _hardCurrencyRewardSprite : _softCurrencyRewardSprite;
  for (int i = 0; i < target; ++i) {
    engine::Picture& mark = *_targets[static_cast<size_t>(i)];
    // With one of three marks hit, they show check, open and reward. Being hit is tested first, so
    // the last mark turns into a check as well.
    mark.sprite = i < achieved ? check : i == target - 1 ? reward : open;
    // Targets are shares of the bar: on a width of 400, a mark at 0.25 sits at 100.
    mark.Rect()->SetAnchoredPosition(
        {_rectContainer->Width() * runner->Targets()[static_cast<size_t>(i)], 0});
  }
}

ENGINE_TYPE(AerobicsDescriptionView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_slider, _buttonIndicator, _releasedSprite, _pressedSprite, _tapIndicator);
}

void AerobicsDescriptionView::OnEnable() {
  StartRoutine(Demonstrate());
}

engine::Routine AerobicsDescriptionView::Demonstrate() {
  while (true) {
    _slider->SetValue(0);
    _tapIndicator->SetActive(false);
    _buttonIndicator->sprite = _releasedSprite;
    // The slide takes 0.6 seconds of a round of 1.2, so it is over before the value is set back to
    // 0.
    engine::Tween::Slide(_slider, 0.5f, 0.6f);
    co_await engine::Seconds(0.4);
    _buttonIndicator->sprite = _pressedSprite;
    _tapIndicator->SetActive(true);
    co_await engine::Seconds(0.8);
  }
}

}  // namespace house_activities
