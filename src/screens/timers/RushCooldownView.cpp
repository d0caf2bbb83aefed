/*
 * Fills the pop-up that shortens a cooldown and keeps its price current. Initialize sets up the
 * texts and the ad button, then starts ShowPrice, which recalculates the cost from the seconds
 * left until the cooldown is over. Either way of paying ends in Rush on the same rushable.
 */
#include "screens/timers/RushCooldownView.h"

#include "engine/ui/Picture.h"
#include "framework/texts/LocalizedText.h"
#include "inn/economy/EconomyManager.h"
#include "screens/PopUps.h"
#include "screens/purchase/ButtonPurchase.h"

namespace screens {

ENGINE_TYPE(RushCooldownView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_header, _txtDescription, _adButton, _purchaseButton);
}

namespace {
constexpr double kPriceRefresh = 0.3;
}

void RushCooldownView::Initialize(inn::IRushable* rushable) {
  _rushable = rushable;
  _header->sprite = rushable->RushHeaderIcon();
  _txtDescription->SetKey(rushable->RushDescription());
  // The callback holds this reference rather than the view, because the pop-up is told to close
  // before the ad starts and may be gone when the ad ends.
  engine::Ref<inn::IRushable> rushed = rushable;
  _adButton->Initialize({.preAdStarted = PopUps::Closing(*this),
                         .adCompleted =
                             [rushed](bool completed) {
                               if (completed && rushed) rushed->Rush();
                             }},
                        rushable->RushCooldownAd(), inn::AdCategory::Rewarded);
  _purchaseButton->SetCondition([this] { return IsCooling(); });
  // A second Initialize must not leave the routine of the first one setting prices.
  StopRoutine(_price);
  _price = StartRoutine(ShowPrice());
}

bool RushCooldownView::IsCooling() const {
  return _rushable && _rushable->Cooldown()->RemainingSeconds() > 0;
}

engine::Routine RushCooldownView::ShowPrice() {
  while (IsCooling()) {
    double left = _rushable->Cooldown()->RemainingSeconds();
    // The button is set anew on each pass, as the cost follows from the time left at that moment.
    _purchaseButton->SetButton(
        inn::CurrencyType::HardCurrency, inn::EconomyManager::Instance()->CalculateRushCost(left),
        ButtonPurchase::PurchaseMode::Confirm,
        [this](inn::CurrencyType) {
          _rushable->Rush();
          PopUps::Close(Owner());
        },
        nullptr);
    co_await engine::Seconds(kPriceRefresh);
  }
  // The time has run out, so there is nothing left to sell.
  _purchaseButton->Button()->SetInteractable(false);
  _adButton->SetInteractable(false);
}

}  // namespace screens
