/*
 * Keeps one ad request pending while a pop-up asks whether to spend a ticket or watch the ad. The
 * request comes over the event bus and waits in _request; both ways out, Play and Decline, empty
 * that field first, so a request is played or declined but not both.
 */
#include "screens/ads/AdTicketConfirmationView.h"

#include <utility>

#include "framework/popups/ModalWithClosePopup.h"
#include "inn/economy/AdsControllerBridge.h"
#include "online/TNAnalyticsAdapter.h"
#include "screens/PopUps.h"
#include "screens/purchase/ButtonPurchase.h"

namespace screens {

ENGINE_TYPE(AdTicketConfirmationView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_screen, _buttonPurchase);
  ENGINE_METHODS(OnWatchAdClicked);
}

void AdTicketConfirmationView::OnStart() {
  PopUps::MoveBeside(_screen, *this);
  _buttonPurchase->SetCondition([this] { return _request.has_value(); });
  toolkit::EventBus::Instance().SubscribeListener(this, &AdTicketConfirmationView::OnRequested);
}

void AdTicketConfirmationView::OnRequested(toolkit::IEventPublisher*,
                                           const inn::AdTicketRequested& request) {
  // A request still pending is declined first, so that its sender learns of the end before the new
  // one takes the place.
  Decline();
  _request = request;
  // Anew each time, in the language of the moment.
  _buttonPurchase->SetButton(
      inn::CurrencyType::AdTicket, 1, ButtonPurchase::PurchaseMode::Confirm,
      [this](inn::CurrencyType) { OnAdTicketSpent(); }, nullptr);
  auto* popUp = PopUps::Present("WarningSpendTicket");
  if (popUp) popUp->SetOpenCloseCallbacks(nullptr, {this, &AdTicketConfirmationView::Decline});
}

void AdTicketConfirmationView::OnAdTicketSpent() {
  // Read before Play, which empties _request.
  std::string ad = engine::EnumName(_request->AdType);
  Play(true);
  online::TNAnalyticsAdapter::SendGameEvent("AdTicketSpent", {{"AdType", ad}});
}

void AdTicketConfirmationView::OnWatchAdClicked() {
  if (_request) Play(false);
}

void AdTicketConfirmationView::Play(bool bypass) {
  // Emptied before the pop-up closes: the Decline set off by closing then finds nothing, and the
  // sender isn't told of a refusal.
  inn::AdTicketRequested request = *std::exchange(_request, std::nullopt);
  PopUps::Close(_screen);
  if (request.PreAdStartedCallback) request.PreAdStartedCallback();
  if (bypass && request.TicketSpentCallback) {
    // With a ticket spent, the sender's ticket callback takes the place of its completion
    // callback, and the reported result is ignored.
    request.AdCompletedCallback = [spent = std::move(request.TicketSpentCallback)](bool) {
      spent();
    };
  }
  inn::AdsControllerBridge::ShowGeneralAd(
      request.AdCompletedCallback, engine::EnumName(request.AdType), request.AdCategory, bypass);
}

void AdTicketConfirmationView::Decline() {
  auto request = std::exchange(_request, std::nullopt);
  if (request && request->ConfirmationClosedCallback) request->ConfirmationClosedCallback();
}

}  // namespace screens
