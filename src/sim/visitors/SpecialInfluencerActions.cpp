/*
 * Walks a visitor to the rooms, where a tap makes it offer a reward for watching an ad.
 * WaitForPlayer polls the flags that OnHitReceived and OnResponseReceived set, then cheers if the
 * ad was watched and goes home. The reward is held as in flight from the response until the cheer.
 */
#include "sim/visitors/SpecialInfluencerActions.h"

#include "inn/economy/EconomyManager.h"
#include "inn/economy/RewardsManager.h"
#include "inn/messages/GameplayMessages.h"

namespace sim {

using engine::NextFrame;
using engine::Seconds;
using toolkit::EventBus;

ENGINE_TYPE(SpecialInfluencerActions) {
  type.Base<SpecialGuestActions>();
  ENGINE_FIELDS(_minutesGranted);
}

double SpecialInfluencerActions::CalculateReward() const {
  // Once the screen is requested the offer is frozen: 12 tips a minute for 10 minutes stay 120,
  // even if the rate rises to 15 meanwhile.
  return _screenRequested ? _offered : inn::EconomyManager::TipsPerMinute() * _minutesGranted;
}

void SpecialInfluencerActions::Initialize() {
  EventBus::Instance().PublishEvent(this, inn::NewSpecialComing{.Special = Holder()->Special()});
  _isAtDesk = _screenRequested = _responseReceived = _giveReward = false;
  StartRoutine(WaitForPlayer());
}

engine::Routine SpecialInfluencerActions::WaitForPlayer() {
  co_await WalkToRooms();
  _isAtDesk = true;
  Holder()->Animator()->TransitionToHi();
  // The time limit ends the wait just as long as no screen was requested; after that it takes a
  // response.
  while (!_responseReceived && (_screenRequested || !Holder()->TimeExceeded())) {
    co_await NextFrame();
  }
  if (_giveReward) {
    co_await Seconds(0.5);
    Holder()->Animator()->TransitionToHappy();
    inn::EconomyManager::Instance()->InFlight().Release();
    co_await Seconds(0.5);
  }
  Holder()->SetNegotiating(false);
  GoHome();
}

void SpecialInfluencerActions::OnHitReceived() {
  if (!_isAtDesk || _screenRequested || Holder()->TimeExceeded()) return;
  // Must come before _screenRequested is set, or CalculateReward would return the old _offered.
  _offered = CalculateReward();
  _screenRequested = true;
  Holder()->SetNegotiating(true);
  // Subscribed before the request goes out, so a response sent while it is being published is not
  // missed.
  EventBus::Instance().SubscribeListener(WhileEnabled(this),
                                         &SpecialInfluencerActions::OnResponseReceived);
  EventBus::Instance().PublishEvent(this, inn::InfluencerAdScreenRequested{.Influencer = this});
}

void SpecialInfluencerActions::OnResponseReceived(toolkit::IEventPublisher*,
                                                  const inn::InfluencerAdResponse& response) {
  EventBus::Instance().UnsubscribeListener(this, &SpecialInfluencerActions::OnResponseReceived);
  _responseReceived = true;
  _giveReward = response.Watched;
  if (!_giveReward) return;
  // An ad ticket may have paid for it in this frame. It's shown when the guest is happy.
  inn::EconomyManager::Instance()->InFlight().Hold([this] {
    inn::RewardsManager::Instance()->ClaimReward(CalculateReward(), inn::CurrencyType::SoftCurrency,
                                                 Place());
  });
}

void SpecialInfluencerActions::OnDisable() {
  // The visitor may be disabled before WaitForPlayer gets to its own Release, and the reward would
  // stay held. The manager may already be gone, so that is checked first.
  if (_giveReward && inn::EconomyManager::IsInstanceAvailable()) {
    inn::EconomyManager::Instance()->InFlight().Release();
  }
}

}  // namespace sim
