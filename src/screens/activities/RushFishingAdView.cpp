/*
 * Offers to end the wait of a fishing slot for an ad or for hard currency. The listener opens the
 * pop-up on request and passes the slot to the view, which prepares both buttons and keeps the
 * price in step with the remaining time. Either way of paying ends in `Rush`, which tells the
 * manager and records how it was paid.
 */
#include "screens/activities/RushFishingAdView.h"

#include "engine/ui/Button.h"
#include "house_activities/fishing/FishingManager.h"
#include "inn/economy/EconomyManager.h"
#include "online/TNAnalyticsAdapter.h"
#include "screens/PopUps.h"
#include "screens/purchase/ButtonPurchase.h"

namespace screens {

using house_activities::FishingSlot;

ENGINE_TYPE(RushFishingAdView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_adType, _adButton, _purchaseButton);
}

namespace {

constexpr double kPriceRefresh = 1;

void Rush(FishingSlot* slot, const char* costType) {
  // A slot that is gone is neither rushed nor recorded.
  if (!slot) return;
  house_activities::FishingManager::Instance()->RushFishingSlot(slot->Id());
  online::TNAnalyticsAdapter::SendGameEvent("RushFishingConfirmed", {{"CostType", costType}});
}

}  // namespace

void RushFishingAdView::Initialize(FishingSlot* slot) {
  _currentSlot = slot;
  // The pop-up closes before the ad starts, so the completion callback holds the slot itself and
  // not this view. An ad that was not completed rushes nothing.
  _adButton->Initialize({.preAdStarted = PopUps::Closing(*this),
                         .adCompleted =
                             [rushed = _currentSlot](bool completed) {
                               if (completed) Rush(rushed.Get(), "Ad");
                             }},
                        _adType, inn::AdCategory::Rewarded);
  _purchaseButton->SetCondition([this] { return IsFishing(); });
  // A second call would otherwise leave two price loops running.
  StopRoutine(_price);
  _price = StartRoutine(ShowPrice());
}

bool RushFishingAdView::IsFishing() const {
  return _currentSlot && _currentSlot->RemainingSeconds() > 0;
}

engine::Routine RushFishingAdView::ShowPrice() {
  // The cost depends on the seconds left, so it is worked out anew each round, until the slot has
  // no time left.
  while (IsFishing()) {
    _purchaseButton->SetButton(
        inn::CurrencyType::HardCurrency,
        inn::EconomyManager::Instance()->CalculateRushCost(_currentSlot->RemainingSeconds()),
        ButtonPurchase::PurchaseMode::Confirm,
        [this](inn::CurrencyType) {
          Rush(_currentSlot.Get(), "HardCurrency");
          PopUps::Close(Owner());
        },
        nullptr);
    co_await engine::Seconds(kPriceRefresh);
  }
  // It has bitten meanwhile: there is nothing left to sell.
  _purchaseButton->Button()->SetInteractable(false);
  _adButton->SetInteractable(false);
}

ENGINE_TYPE(RushFishingRequestListener) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_screenName);
}

void RushFishingRequestListener::OnStart() {
  toolkit::EventBus::Instance().SubscribeListener(this, &RushFishingRequestListener::OnRequested);
}

void RushFishingRequestListener::OnRequested(toolkit::IEventPublisher*,
                                             const inn::OpenFishingRushViewRequested& message) {
  auto* popUp = PopUps::Push(_screenName);
  // Without a pop-up, or without this view on it, the request is dropped.
  if (!popUp) return;
  if (auto* view = popUp->Get<RushFishingAdView>()) view->Initialize(message.Slot.Get());
}

}  // namespace screens
