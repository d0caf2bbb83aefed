/*
 * Lets a visitor stroll through the hallway until it has been tapped enough or its time is up,
 * then sends it home. Wander drives the walk, while taps arrive through OnHitReceived, which pays
 * at once and adds to _collectedAmount. That sum decides at the end whether the ad screen is
 * requested.
 */
#include "sim/visitors/SpecialCryptoActions.h"

#include "engine/platform/Rounding.h"
#include "inn/economy/EconomyManager.h"
#include "inn/economy/TipsCalculator.h"
#include "inn/economy/TipsCounter.h"
#include "inn/messages/AdMessages.h"
#include "inn/messages/GameplayMessages.h"

namespace sim {

using toolkit::EventBus;

ENGINE_TYPE(SpecialCryptoActions) {
  type.Base<SpecialGuestActions>();
  ENGINE_FIELDS(_rewardMultiplier);
}

void SpecialCryptoActions::Initialize() {
  EventBus::Instance().PublishEvent(this, inn::NewSpecialComing{.Special = Holder()->Special()});
  _collectedAmount = 0;
  StartRoutine(Wander());
}

engine::Routine SpecialCryptoActions::Wander() {
  while (Holder()->IsStaying()) {
    // WalkAbout returns once the visitor has set off, so the inner loop waits for the arrival and
    // breaks off early when the stay ends.
    co_await WalkAbout();
    while (IsWalking() && Holder()->IsStaying()) co_await engine::NextFrame();
  }
  if (_collectedAmount > 0) {
    EventBus::Instance().PublishEvent(this, inn::CryptoAdScreenRequested{.CryptoBro = this});
  }
  GoHome();
}

void SpecialCryptoActions::OnHitReceived() {
  // The holder counts a tap before reporting it, so the last one pays nothing: with 5 hits to
  // leave, the fifth finds 1 - 5/5 = 0.
  if (Holder()->CurrentHealth() <= 0 || !Holder()->Animator()) return;
  Holder()->Animator()->TransitionToHappy();
  auto* counter = inn::TipsCounter::GetCounter("ReceptionCounter");
  if (!counter || !counter->TipsCalculator()) return;
  double tips = counter->TipsCalculator()->GetTipsPerMinute();
  double amount = engine::RoundHalfEven(tips * static_cast<double>(_rewardMultiplier));
  _collectedAmount += amount;
  engine::Vec3 from = Owner()->Position() + engine::Vec3(engine::Random::Range(-0.5f, 0.5f), 1);
  inn::EconomyManager::Instance()->AddCurrencyFromParticles(amount, from,
                                                            inn::CurrencyType::SoftCurrency, true);
}

}  // namespace sim
