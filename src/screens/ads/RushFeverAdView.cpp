/*
 * Fills in the text of a fever pop-up and offers to start the fever for an ad or for gems.
 * Enabling sets the text and then publishes a request for the cost; its reply runs Offer, which
 * sets up both buttons. Each way of paying ends in Rush, which publishes what was paid and sends
 * the analytics event.
 */
#include "screens/ads/RushFeverAdView.h"

#include "framework/texts/LocalizedText.h"
#include "online/TNAnalyticsAdapter.h"
#include "screens/PopUps.h"
#include "screens/purchase/ButtonPurchase.h"
#include "sim/fever/FeverController.h"

namespace screens {

using inn::FeverMessages;
using toolkit::EventBus;

ENGINE_TYPE(RushFeverAdView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_message, _adType, _adButton, _purchaseButton);
}

namespace {

// A ticket is reported with the cost type of an ad and told apart by Tickets = 1; a watched ad
// passes no amount.
void Rush(const char* costType, const FeverMessages::FeverRushed& paid) {
  EventBus::Instance().PublishEvent(nullptr, paid);
  online::TNAnalyticsAdapter::SendGameEvent("RushFeverConfirmed", {{"CostType", costType}});
}

}  // namespace

void RushFeverAdView::OnEnable() {
  const sim::FeverStateContext& fever = engine::FindFirst<sim::FeverController>(true)->Context();
  // Parameters from an earlier opening must go first, or the new ones would be added behind them.
  _message->ClearParameters();
  _message->AddParameter(fever.FeverDuration());
  _message->AddParameter(fever.FeverTimeScale());
  _message->OnLocalize();
  EventBus::Instance().SubscribeListener(WhileEnabled(this), &RushFeverAdView::OnFeverStarted);
  EventBus::Instance().PublishEvent(
      this, FeverMessages::FeverRushCostRequested{[this](double cost) { Offer(cost); }});
}

void RushFeverAdView::Offer(double cost) {
  // The ad and ticket outcomes capture nothing of this view, since its pop-up closes before they
  // arrive.
  _adButton->Initialize({.preAdStarted = PopUps::Closing(*this),
                         .adCompleted =
                             [](bool completed) {
                               if (completed) Rush("Ad", {});
                             },
                         .ticketSpent = [] { Rush("Ad", {.Tickets = 1}); }},
                        _adType, inn::AdCategory::Rewarded);
  _purchaseButton->SetButton(
      inn::CurrencyType::HardCurrency, cost, ButtonPurchase::PurchaseMode::Confirm,
      [cost](inn::CurrencyType) { Rush("HardCurrency", {.Gems = cost}); }, nullptr);
}

void RushFeverAdView::OnFeverStarted(toolkit::IEventPublisher*,
                                     const FeverMessages::FeverStarted&) {
  PopUps::Close(Owner());
}

}  // namespace screens
