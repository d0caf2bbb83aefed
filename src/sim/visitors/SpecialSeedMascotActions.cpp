/*
 * Walks a visitor to the rooms, where a tap requests an ad screen, and lets it dance and drop
 * coins if the ad was watched. OnHitReceived and OnSeedMascotAdResponse set flags that
 * WaitForPlayer polls frame by frame. The holder counts as negotiating from the tap until the
 * dance is over.
 */
#include "sim/visitors/SpecialSeedMascotActions.h"

#include "engine/platform/Rounding.h"
#include "inn/economy/EconomyManager.h"
#include "inn/messages/GameplayMessages.h"
#include "sim/guests/DropsManager.h"

namespace sim {

using engine::NextFrame;
using toolkit::EventBus;

ENGINE_TYPE(SpecialSeedMascotActions) {
  type.Base<SpecialGuestActions>();
  ENGINE_FIELDS(_danceDuration, _dropEveryXSeconds, _rewardAmountTPM);
}

void SpecialSeedMascotActions::Initialize() {
  // The component serves several visits, so the answers of the last one are cleared before the
  // routine reads them.
  _roomsReached = _confirmationRequested = _responseReceived = _giveReward = false;
  EventBus::Instance().PublishEvent(this, inn::NewSpecialComing{.Special = Holder()->Special()});
  StartRoutine(WaitForPlayer());
}

engine::Routine SpecialSeedMascotActions::WaitForPlayer() {
  co_await WalkToRooms();
  _roomsReached = true;
  Holder()->Animator()->TransitionToHi();
  while (!_responseReceived && (_confirmationRequested || !Holder()->TimeExceeded())) {
    co_await NextFrame();
  }
  if (_giveReward) co_await Dance();
  // Ended after the dance, so that neither the time limit nor further taps make the visitor vanish
  // in the middle of it.
  Holder()->SetNegotiating(false);
  GoHome();
}

void SpecialSeedMascotActions::OnHitReceived() {
  if (!_roomsReached || _confirmationRequested || Holder()->TimeExceeded()) return;
  _confirmationRequested = true;
  Holder()->SetNegotiating(true);
  EventBus::Instance().SubscribeListener(WhileEnabled(this),
                                         &SpecialSeedMascotActions::OnSeedMascotAdResponse);
  EventBus::Instance().PublishEvent(this, inn::SeedMascotAdScreenRequested{});
}

void SpecialSeedMascotActions::OnSeedMascotAdResponse(toolkit::IEventPublisher*,
                                                      const inn::SeedMascotAdResponse& response) {
  EventBus::Instance().UnsubscribeListener(this, &SpecialSeedMascotActions::OnSeedMascotAdResponse);
  _responseReceived = true;
  _giveReward = response.Watched;
}

engine::Routine SpecialSeedMascotActions::Dance() {
  auto duration = static_cast<double>(_danceDuration);
  auto pause = static_cast<double>(_dropEveryXSeconds);
  double total = inn::EconomyManager::TipsPerMinute() * static_cast<double>(_rewardAmountTPM);
  // Splits the sum over the planned drops: 30 tips a minute for 10 minutes are 300, and 10 s at
  // one drop per 0.2 s make 50 drops of 6.
  double coin = engine::RoundHalfEven(total / (duration / pause));
  // Few tips make few coins, but the same sum.
  if (coin < 1) {
    coin = 1;
    // At 2 tips a minute the sum is 20, and 20 / 50 rounds to 0; so 20 coins of 1 fall, one every
    // 0.5 s. With no tips, max avoids a division by zero and a single coin falls.
    pause = duration / std::max(total, 1.0);
  }
  Holder()->Animator()->TransitionToRunning();
  double nextDrop = 0;
  for (double elapsed = 0; elapsed < duration;
       elapsed += static_cast<double>(engine::Time::Delta())) {
    // Comes back as soon as the walk has begun, so the coins fall along the way.
    if (!IsWalking()) co_await WalkAbout();
    // Catches up after a long frame: with a pause of 0.5, going from 0.9 to 2.1 s drops three
    // coins, for 1.0, 1.5 and 2.0.
    for (; nextDrop <= elapsed; nextDrop += pause) {
      DropsManager::Instance()->DropPayment(coin, Place().x, Place().y + 0.5f, Owner());
    }
    co_await NextFrame();
  }
}

}  // namespace sim
