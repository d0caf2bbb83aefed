/*
 * Declares the rush offer for a fishing slot and the listener that opens it when one is requested.
 */
#pragma once

#include "house_activities/fishing/FishingSlot.h"
#include "inn/economy/IAdButton.h"
#include "inn/messages/ViewMessages.h"

namespace screens {

class ButtonPurchase;

// On the pop-up that makes a fish bite at once, for gems or an ad.
class RushFishingAdView final : public engine::Component {
 public:
  void Initialize(house_activities::FishingSlot* slot);

 private:
  ENGINE_DESCRIBED(RushFishingAdView);
  engine::Routine ShowPrice();
  bool IsFishing() const;

  inn::AdType _adType = inn::AdType::SpeedUpFishing;
  engine::Ref<inn::IAdButton> _adButton;
  engine::Ref<ButtonPurchase> _purchaseButton;
  engine::Ref<house_activities::FishingSlot> _currentSlot;
  // Held so that a new `Initialize` can stop the loop of the slot before.
  engine::RoutineHandle _price;
};

// Kept apart from the view, because it must be listening before the pop-up exists.
class RushFishingRequestListener final : public engine::Component {
 public:
  void OnStart() override;

 private:
  ENGINE_DESCRIBED(RushFishingRequestListener);
  void OnRequested(toolkit::IEventPublisher*, const inn::OpenFishingRushViewRequested& message);

  // The pop-up to push; it should carry a `RushFishingAdView`.
  std::string _screenName;
};

}  // namespace screens
