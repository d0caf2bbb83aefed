#pragma once

#include "engine/core/Component.h"
#include "inn/economy/IAdButton.h"
#include "inn/messages/FeverMessages.h"

namespace framework {
class LocalizedTextComponent;
}

namespace screens {

class ButtonPurchase;

// On the pop-up that starts a fever at once, for gems or an ad.
class RushFeverAdView final : public engine::Component, public toolkit::IEventPublisher {
 public:
  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(RushFeverAdView);
  void Offer(double cost);
  // One began meanwhile.
  void OnFeverStarted(toolkit::IEventPublisher*, const inn::FeverMessages::FeverStarted&);

  engine::Ref<framework::LocalizedTextComponent> _message;
  inn::AdType _adType = inn::AdType::SpeedUpFever;
  engine::Ref<inn::IAdButton> _adButton;
  engine::Ref<ButtonPurchase> _purchaseButton;
};

}  // namespace screens
