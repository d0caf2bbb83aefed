/*
 * Runs an endless routine in which an item crosses the screen and offers a currency reward for an
 * ad. Each round clears the flags, waits a random time, draws the reward, wires the button, flies,
 * waits for a started ad and hides the item again. The button's callbacks pay and set flags; the
 * routine reads the flags frame by frame, and that is how the two sides meet.
 */
#include "screens/ads/DandelionAdView.h"

#include "house_activities/HouseState.h"
#include "inn/economy/EconomyManager.h"
#include "inn/economy/RewardsManager.h"
#include "screens/popups/PopUpUtilities.h"
#include "screens/tutorial/BWTutorialControllerBase.h"
#include "toolkit/tweens/TweenUtilities.h"

namespace screens {

using engine::NextFrame;
using engine::Random;
using house_activities::CurrentHouseState;
using house_activities::HouseState;

ENGINE_TYPE(DandelionAdView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_adButton, _dandelionContainer, _dandelionTween, _hardCurrency, _softCurrency,
                _durationInSeconds, _initialPosition, _finalPosition, _hardCurrencyProbability,
                _grantHardCurrencyAfterAppearances, _minTimeToShow, _maxTimeToShow, _softCurrencyAd,
                _hardCurrencyAd, _hardCurrencyAmountMin, _hardCurrencyAmountMax,
                _softCurrencyMultiplierMin, _softCurrencyMultiplierMax);
}

namespace {

// Nothing may fly then.
bool IsDisturbing() {
  return BWTutorialControllerBase::IsAnyTutorialRunning() ||
         CurrentHouseState() == HouseState::Photo;
}

// It stays where it is as long as something lies over it.
bool CanFly() {
  // The editing state is let through even where no pop-up could open.
  return PopUpUtilities::CanOpenPopUp(true) || CurrentHouseState() == HouseState::Editing;
}

}  // namespace

void DandelionAdView::OnEnable() {
  _dandelionContainer->SetActive(false);
  StartRoutine(Appear());
}

engine::Routine DandelionAdView::Appear() {
  while (!BWTutorialControllerBase::IsTutorialFinished("Main")) co_await NextFrame();
  while (true) {
    // Cleared before the wait, since an _adClicked left from the last round would end the next
    // flight at its first test.
    _adWatched = _adClicked = _showingConfirmation = false;
    co_await Wait();
    SetUp();
    co_await Fly();
    while (_adClicked && !_adWatched && !IsDisturbing()) co_await NextFrame();
    _dandelionTween->TweenAllReverse();
    // The container has to stay active for this second, or the reverse tween wouldn't be seen.
    co_await engine::Seconds(1);
    _dandelionContainer->SetActive(false);
  }
}

engine::Routine DandelionAdView::Wait() {
  float left = Random::Range(_minTimeToShow, _maxTimeToShow);
  // Time runs on during a tutorial or the photo state, but the wait can't end there: with 60
  // seconds drawn and a tutorial of 90, the item comes as soon as the tutorial is over.
  while (left > 0 || IsDisturbing()) {
    left -= engine::Time::Delta();
    co_await NextFrame();
  }
}

bool DandelionAdView::DrawKind() {
  // With the defaults of 2 and 0.3, two soft draws raise the count to 2, so the third is hard
  // whatever the chance says and sets it back to 0. Below 2, a random value up to 0.3 gives hard
  // at once.
  bool isHard = _appearances >= _grantHardCurrencyAfterAppearances ||
                Random::Value() <= _hardCurrencyProbability;
  _appearances = isHard ? 0 : _appearances + 1;
  return isHard;
}

void DandelionAdView::SetUp() {
  // Drawn first, as the icon, the ad type and later Pay depend on this one flag.
  _giveHardCurrency = DrawKind();
  _hardCurrency->SetActive(_giveHardCurrency);
  _softCurrency->SetActive(!_giveHardCurrency);
  _dandelionContainer->SetActive(true);
  _dandelionTween->TweenAll();
  _adButton->Initialize({.confirmationTriggered = [this] { _showingConfirmation = true; },
                         .confirmationClosed = [this] { _showingConfirmation = false; },
                         .preAdStarted = [this] { _adClicked = true; },
                         .adCompleted =
                             [this](bool completed) {
                               if (completed) Pay();
                               _showingConfirmation = false;
                               _adWatched = true;
                             }},
                        _giveHardCurrency ? _hardCurrencyAd : _softCurrencyAd,
                        inn::AdCategory::Rewarded);
}

engine::Routine DandelionAdView::Fly() {
  engine::Vec3 from = _initialPosition->LocalPosition(), to = _finalPosition->LocalPosition();
  // The two end points may lie in either order, so they are sorted before a column between them is
  // drawn.
  float x = Random::Range(std::min(from.x, to.x), std::max(from.x, to.x));
  // Time counts just while the item moves. An open confirmation or a covering pop-up holds elapsed
  // still, and the flight goes on from the same spot; a click or a disturbance ends it.
  for (float elapsed = 0; elapsed < _durationInSeconds && !_adClicked && !IsDisturbing();) {
    if (!_showingConfirmation && CanFly()) {
      float sway = 40 * std::sin(elapsed * 1.3f);
      float y = engine::Lerp(from.y, to.y, elapsed / _durationInSeconds);
      _dandelionContainer->SetLocalPosition({x + sway, y, 0});
      elapsed += engine::Time::Delta();
    }
    co_await NextFrame();
  }
}

void DandelionAdView::Pay() const {
  auto* rewards = inn::RewardsManager::Instance();
  engine::Vec2 place = _dandelionContainer->Position().XY();
  if (_giveHardCurrency) {
    int gems = Random::Range(_hardCurrencyAmountMin, _hardCurrencyAmountMax + 1);
    rewards->ClaimReward(gems, inn::CurrencyType::HardCurrency, place);
  } else {
    // The draw is a number of minutes: 60 minutes at 100 tips a minute pay 6000 coins.
    double minutes =
        static_cast<double>(Random::Range(_softCurrencyMultiplierMin, _softCurrencyMultiplierMax));
    rewards->ClaimReward(inn::EconomyManager::TipsPerMinute() * minutes,
                         inn::CurrencyType::SoftCurrency, place);
  }
}

}  // namespace screens
